#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Turn.h"

namespace ZazaVediv::Plonko {

// With nobody to shoot at, the next wave comes at once.
struct CheckFallSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        if (pool.GetGroup(GameMatcher::Enemy).Count() == 0) Turn::GoTo(pool, GameStatus::ENEMIES_SPAWNING);
    }
};

}  // namespace ZazaVediv::Plonko
