#pragma once

#include "Engine/Graphics/Drawable.h"

namespace Engine {

// A picture in the world, at its own size about the object's place: 100 of its pixels are one unit.
class SpriteRenderer : public Drawable {
  public:
    static constexpr float kPixelsPerUnit = 100;

    Sprite sprite;
    Color color;

    void Draw(Painter& painter, const DrawPlace& place) override;
};

}  // namespace Engine
