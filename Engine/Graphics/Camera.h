#pragma once

#include <vector>

#include "Engine/Core/Geometry.h"

namespace Engine {

class Pixels;
class SceneObject;
class Target;
enum class Sharpness;

// A view of the world: the point in the middle, and how far up it reaches from there.
//
// Objects are drawn by their sorting order, then far to near, then in the order of the tree.
struct Camera {
    static constexpr float kHalfHeight = 13.8f;

    Vec2 center;
    float halfHeight = kHalfHeight;

    // From the world to the pixels of a picture of that size, which count from its top left corner.
    Affine ToPixels(int width, int height) const;

    // Draws the object and everything below it.
    void Draw(SceneObject& object, Target& target, Sharpness sharpness) const;
    // The same into a picture of its own.
    Pixels Render(SceneObject& object, int width, int height, Color background) const;

    // All active objects whose rectangle contains that point of the world, front to back: the drawing order reversed.
    // Invisible objects count too, those without a rectangle do not.
    static std::vector<SceneObject*> ObjectsAt(Vec2 point);
};

}  // namespace Engine
