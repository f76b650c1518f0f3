#pragma once

#include <string>

#include "Engine/Core/Ref.h"
#include "Game/Battle/BattleStep.h"
#include "Game/Battle/StageEnd/ChestContent.h"

namespace Engine {
class SceneObject;
}

namespace ZazaVediv::Plonko {

// The enemy with the chest is dead: the chest drops, swells and flies into its place on the screen.
class ChestSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Initialize() override;
    void Execute(Engine::Entities) override;
    void TearDown() override;

  private:
    void StartChestEarnAnimation(const std::string& chestType);
    void MoveToPanel();

    Engine::Ref<Engine::SceneObject> _chest;
};

// New waves change what a chest holds that was caught before.
class ChestKeepingSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override { StageUtils::KeepChest(pool); }
};

}  // namespace ZazaVediv::Plonko
