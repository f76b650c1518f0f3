#pragma once

#include "Engine/Graphics/Drawable.h"

namespace Engine {

// A picture in the world, at its own size: 100 of its pixels are one unit. The object's pivot tells which point of the
// picture lies at the object's place; turning and scaling go about it.
class SpriteRenderer : public Drawable {
  public:
    static constexpr float kPixelsPerUnit = 100;

    Sprite sprite;
    Color color;
    // 1 as it is; more makes it flash, up to white.
    float light = 1;

    void Draw(Painter& painter, const DrawPlace& place) override;
};

}  // namespace Engine
