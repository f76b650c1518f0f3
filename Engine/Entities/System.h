#pragma once

#include <optional>
#include <span>
#include <vector>

#include "Engine/Entities/Collector.h"

namespace Engine {

using Entities = std::span<const Entity>;

// One step of the battle. It overrides those of the calls in which it has something to do.
class System {
  public:
    virtual ~System() = default;

    virtual void Initialize() {}
    // Once a pass.
    virtual void Execute() {}
    virtual void TearDown() {}
    // A reactive system forgets what it has collected.
    virtual void ClearReactive() {}
};

// Runs only in a pass in which something was collected: entities that came or left since its last turn, each once. So
// what a system changes is seen by those after it in the same pass, and by itself and those before it in the next one.
class ReactiveSystem : public System {
  public:
    // Collects from now on. What no longer matches `ensure` when the system's turn comes is left out.
    ReactiveSystem(Pool& pool, const Trigger& trigger, std::optional<Matcher> ensure = {});

    void Execute() final {
        if (!_collector.IsEmpty()) ExecuteCollected();
    }
    void ClearReactive() final { _collector.Clear(); }

    // Some of the entities may be gone by now.
    virtual void Execute(Entities entities) = 0;

  private:
    void ExecuteCollected();

    Collector _collector;
    std::optional<Matcher> _ensure;
    std::vector<Entity> _entities;
};

}  // namespace Engine
