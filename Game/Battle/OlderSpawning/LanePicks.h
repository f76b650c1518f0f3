#pragma once

#include "Game/Battle/BattleStep.h"

// Which of the board's six columns bring monsters in a wave. Each column is an entity; what is drawn are its flags.
namespace ZazaVediv::Plonko {

struct InitializeLanesSystem : BattleStep {
    using BattleStep::BattleStep;
    void Initialize() override;
    void Execute(Engine::Entities) override {}
};

// Two neighbours that are fast all stage long.
struct PickFastLaneSystem : BattleStep {
    using BattleStep::BattleStep;
    void Initialize() override;
    void Execute(Engine::Entities) override {}
};

// How many lanes: one in the last wave, which is the boss's, and none before it.
struct CalculateLaneCountSystem : BattleStep {
    using BattleStep::BattleStep;
    void Execute(Engine::Entities) override;
};

struct PickLanesSystem : BattleStep {
    using BattleStep::BattleStep;
    void Execute(Engine::Entities) override;
};

struct PickBossLaneSystem : BattleStep {
    using BattleStep::BattleStep;
    void Execute(Engine::Entities) override;
};

// Draws a number, and not one of the lanes that may have the chest: where it is a fast lane's, no chest comes.
struct PickChestLaneSystem : BattleStep {
    using BattleStep::BattleStep;
    void Execute(Engine::Entities) override;
};

}  // namespace ZazaVediv::Plonko
