#pragma once

#include <string>

#include "Engine/Core/Ref.h"
#include "Game/Entities/Pool.h"

namespace Engine {
class SceneObject;
}

namespace ZazaVediv::Plonko {

// The enemy with the chest is dead: the chest drops, swells and flies into its place on the screen.
class ChestSystem {
  public:
    explicit ChestSystem(Pool& pool) : _pool(pool) {}

    void Execute();
    void TearDown();

  private:
    void StartChestEarnAnimation(const std::string& chestType);
    void MoveToPanel();

    Pool& _pool;
    Engine::Ref<Engine::SceneObject> _chest;
};

}  // namespace ZazaVediv::Plonko
