#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Entities/System.h"

namespace Engine {

// The steps of the battle in their order. Every call reaches them one after the other; an exception ends it there, and
// the next pass begins at the first one again.
class Systems {
  public:
    explicit Systems(std::string name) : _name(std::move(name)) {}

    const std::string& Name() const { return _name; }
    void Add(std::unique_ptr<System> system) { _systems.push_back(std::move(system)); }

    void Initialize() { ForEach(&System::Initialize); }
    void Execute() { ForEach(&System::Execute); }
    void TearDown() { ForEach(&System::TearDown); }
    void ClearReactiveSystems() { ForEach(&System::ClearReactive); }

  private:
    void ForEach(void (System::*step)()) {
        for (const auto& system : _systems) (system.get()->*step)();
    }

    std::string _name;
    std::vector<std::unique_ptr<System>> _systems;
};

}  // namespace Engine
