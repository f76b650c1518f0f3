#pragma once

#include <span>

#include "Engine/Core/Geometry.h"
#include "Engine/Graphics/Sprite.h"

namespace Engine {

// Where and how an object is drawn: the transform from its own space to the target's pixels (which count from the top
// left), its rectangle in its own space, and its alpha, multiplied with that of all its parents.
struct DrawPlace {
    Affine toPixels;
    Rect rect;
    float alpha = 1;

    // The rectangle's size in pixels, rounded up so that tiles side by side leave no gap. A picture of exactly that
    // size is drawn without scaling.
    struct PixelSize {
        int width, height;
    };
    PixelSize SizeInPixels() const;
};

// How a picture fills the rectangle that it is drawn into.
struct PictureStyle {
    // Multiplied with the picture's own. Parts over 1 make it brighter.
    Color color;
    // The borders keep their size and only the middle stretches, as the picture's own file says.
    bool sliced = false;
    // The share that is shown, from that side.
    float fill = 1;
    enum class From { Left, Right, Bottom, Top } from = From::Left;
};

// Draws onto the window or into a picture. Everything is given in the space of the object that is drawn; y grows
// upwards.
class Painter {
  public:
    virtual ~Painter() = default;

    virtual void DrawSprite(const Sprite& sprite, const DrawPlace& place, const PictureStyle& style) = 0;
    virtual void FillRect(const DrawPlace& place, Color color) = 0;
    // A ribbon of that width through the points, with the sprite repeated along it; without one it is plain.
    virtual void DrawLine(std::span<const Vec2> points, float width, const DrawPlace& place, Color color,
                          const Sprite& texture = {}, float textureScale = 1, float textureOffset = 0) = 0;

    // Until the matching PopClip only what lies within the place's rectangle is drawn.
    virtual void PushClip(const DrawPlace& place) = 0;
    virtual void PopClip() = 0;
};

}  // namespace Engine
