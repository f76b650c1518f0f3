#pragma once

#include "Game/Battle/BattleStep.h"

// Who comes down the lanes that were drawn. The common steps of a wave add health, speed and look afterwards.
namespace ZazaVediv::Plonko {

// How likely each special kind is in this stage.
struct CalculateEnemySpawnProbabilitiesSystem : BattleStep {
    using BattleStep::BattleStep;
    void Initialize() override;
    void Execute(Engine::Entities) override {}
};

struct CreateStandardEnemiesSystem : BattleStep {
    using BattleStep::BattleStep;
    void Execute(Engine::Entities) override;
};

// The region's boss, with what only bosses of its kind can do. Where somebody stands in its way, it comes a turn later.
struct CreateStandardBossSystem : BattleStep {
    using BattleStep::BattleStep;
    void Execute(Engine::Entities) override;
};

// Turns the new enemy of the chest's lane into the strong one that carries it.
struct CreateChestSystem : BattleStep {
    using BattleStep::BattleStep;
    void Execute(Engine::Entities) override;
};

// Turns new standard enemies into special ones, by one weighted draw for each lane: the kinds are tried in the order of
// the table, and the share of one that is not drawn is taken off the total for the rest.
struct CreateSpecialEnemiesSystem : BattleStep {
    using BattleStep::BattleStep;
    void Execute(Engine::Entities) override;
};

}  // namespace ZazaVediv::Plonko
