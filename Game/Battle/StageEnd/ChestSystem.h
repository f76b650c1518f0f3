#pragma once

#include "Game/Battle/StageEnd/ChestPanel.h"
#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// The enemy with the chest is dead: the chest drops, swells and flies into its place on the screen.
class ChestSystem {
  public:
    explicit ChestSystem(Pool& pool) : _pool(pool) {}

    void Execute();
    void TearDown() { ChestPanel::Show(false); }

  private:
    void StartChestEarnAnimation(const std::string& chestType);
    static void MoveToPanel(Entity battle, Engine::SceneObject& chest);

    Pool& _pool;
};

}  // namespace ZazaVediv::Plonko
