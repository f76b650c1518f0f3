#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Turn.h"

namespace ZazaVediv::Plonko {

// With nobody to shoot at, the next wave comes at once: also when a late shot kills the last enemy while the player
// aims.
struct CheckFallSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        if (!Turn::Is(pool, GameStatus::WAITING_INPUT) || pool.GetGroup(GameMatcher::Enemy).Count() > 0) return;
        Turn::GoTo(pool, GameStatus::ENEMIES_SPAWNING);
    }
};

}  // namespace ZazaVediv::Plonko
