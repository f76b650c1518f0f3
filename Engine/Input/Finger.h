#pragma once

#include "Engine/Core/Geometry.h"

namespace Engine {

// A touch as it stands at one moment. Places are layout units, counted from the lower left corner of the screen.
struct Finger {
    Vec2 position;
    Vec2 startPosition;
    // The way of the last quarter of a second.
    Vec2 swipeDelta;
    // Began on something of the interface that takes touches.
    bool isOverInterface = false;

    Vec2 WorldPosition() const;
};

}  // namespace Engine
