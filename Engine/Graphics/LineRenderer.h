#pragma once

#include <vector>

#include "Engine/Graphics/Drawable.h"

namespace Engine {

// A ribbon through points in the object's own space, with a picture that repeats along it.
class LineRenderer : public Drawable {
  public:
    std::vector<Vec2> points;
    float width = 0.1f;
    Color color;
    Sprite texture;
    // How often the picture repeats per unit of length, and how far it is moved along, in pictures.
    float textureScale = 1;
    float textureOffset = 0;

    void Draw(Painter& painter, const DrawPlace& place) override;
};

}  // namespace Engine
