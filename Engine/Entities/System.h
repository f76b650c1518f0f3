#pragma once

#include <span>

#include "Engine/Entities/Entity.h"

namespace Engine {

using Entities = std::span<const Entity>;

// One step of the battle.
class System {
  public:
    virtual ~System() = default;

    virtual void Initialize() {}
    // Gets the entities that were collected for it, some of which may be gone by now; none when it runs in every pass.
    virtual void Execute(Entities collected) = 0;
    virtual void TearDown() {}
};

}  // namespace Engine
