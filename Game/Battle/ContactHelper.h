#pragma once

#include "Engine/Core/Geometry.h"

namespace ZazaVediv::Plonko {

// Sides of a box; a corner belongs to two.
enum ContactDirection { None = 0, Top = 1, Down = 2, Left = 4, Right = 8 };

namespace ContactHelper {

// The sides on which a point of the box's edge lies, or that are nearest to a point outside; none for one within.
inline int GetContactDirection(const Engine::Rect& bounds, Engine::Vec2 point) {
    const Engine::Vec2 min = bounds.Min(), max = bounds.Max();
    return (point.x <= min.x ? Left : None) | (point.x >= max.x ? Right : None) | (point.y <= min.y ? Down : None) |
           (point.y >= max.y ? Top : None);
}

}  // namespace ContactHelper
}  // namespace ZazaVediv::Plonko
