#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Entities/Collector.h"
#include "Engine/Entities/System.h"

namespace Engine {

// The systems of the battle. Every call goes to all of them in order. An exception ends it, and the next call begins
// with the first system again.
class Systems {
  public:
    explicit Systems(std::string name) : _name(std::move(name)) {}

    const std::string& Name() const { return _name; }

    // Runs in every pass.
    void Add(std::unique_ptr<System> system);
    // Runs only in a pass in which something was collected: entities that came or left since its last turn, each once.
    // So what a system changes is seen by those after it in the same pass, and by itself and those before it in the
    // next one. What no longer matches `ensure` when the system's turn comes is left out.
    void Add(std::unique_ptr<System> system, Pool& pool, const Trigger& trigger, std::optional<Matcher> ensure = {});

    void Initialize();
    void Execute();
    void TearDown();
    // All systems forget what was collected for them.
    void ClearReactiveSystems();

  private:
    struct Row {
        std::unique_ptr<System> system;
        std::unique_ptr<Collector> collector;  // none for a system that runs in every pass
        std::optional<Matcher> ensure;
        std::vector<Entity> collected;  // what the system is looking at

        void Execute();
    };

    std::string _name;
    std::vector<Row> _rows;
};

}  // namespace Engine
