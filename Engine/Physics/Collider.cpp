/*
 * Works out how much room a collider takes in the world, as a box or a radius, and lists it with
 * Physics while it is enabled.
 */
#include "Engine/Physics/Collider.h"

#include <algorithm>
#include <cmath>

#include "Engine/Physics/Physics.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {

Rect Collider::Bounds() const {
    const Affine world = Object().WorldPlacement();
    if (radius > 0) {
        const float size = WorldRadius();
        return {world.x - size, world.y - size, 2 * size, 2 * size};
    }
    const Rect rect = Object().LocalRect();
    const Vec2 center = world.Apply(rect.Center());
    // The upright box around a turned rectangle: 4 by 2 turned by 90 degrees has a = d = 0 and b,
    // c of size 1, which gives width 2 and height 4.
    const float width = std::abs(world.a * rect.width) + std::abs(world.b * rect.height);
    const float height = std::abs(world.c * rect.width) + std::abs(world.d * rect.height);
    return {center.x - width / 2, center.y - height / 2, width, height};
}

// Scales only: turning a ball must not change its size by a rounding.
float Collider::WorldRadius() const {
    float world = radius;
    for (const SceneObject* object = &Object(); object; object = object->Parent()) {
        // The larger scale counts, so the shape stays round: radius 1 under scale (2, -3) becomes
        // 3.
        world *= std::max(std::abs(object->LocalScale().x), std::abs(object->LocalScale().y));
    }
    return world;
}

void Collider::OnEnable() { Physics::Add(*this); }
void Collider::OnDisable() { Physics::Remove(*this); }

}  // namespace Engine
