#pragma once

#include <string>

#include "Engine/Core/Geometry.h"

namespace Engine {

// What a Sprite shows.
class Picture {
  public:
    std::string path;
    Vec2 size;
};

}  // namespace Engine
