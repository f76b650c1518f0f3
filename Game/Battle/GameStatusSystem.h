/*
 * Moves the turn on out of those statuses that wait for nothing, and leaves it alone in the
 * others.
 */
#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Turn.h"

namespace ZazaVediv::Plonko {

// The successions that need nothing else to happen.
struct GameStatusSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        using enum GameStatus;
        // The status is chosen once, so a run takes one step: ENEMIES_ATTACKING becomes
        // ENEMIES_ATTACK_OVER, and WAITING_INPUT follows with another run.
        switch (pool.gameStatus().value) {
            case PLAYER_ATTACK_OVER: Turn::GoTo(pool, ENEMIES_SPAWNING); break;
            case ENEMIES_ATTACKING:
            case ENEMIES_MOVE_COMPLETE: Turn::GoTo(pool, ENEMIES_ATTACK_OVER); break;
            case ENEMIES_ATTACK_OVER: Turn::GoTo(pool, WAITING_INPUT); break;
            default: break;
        }
    }
};

}  // namespace ZazaVediv::Plonko
