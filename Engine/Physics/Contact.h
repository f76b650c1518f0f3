#pragma once

#include "Engine/Core/Geometry.h"

namespace Engine {

class Collider;

// A circle ran into a solid box, in flight or in a cast. Both sides are told the same place.
struct Contact {
    Collider& other;
    // On the box's edge: its coordinates equal those of the box's Bounds() on the sides that were hit.
    Vec2 point;
    // Straight out of the box there, at length 1.
    Vec2 normal;
    // The circle's centre as it touched.
    Vec2 center;
};

}  // namespace Engine
