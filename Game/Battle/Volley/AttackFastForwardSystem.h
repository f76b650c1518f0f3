/*
 * Multiplies the speed of the units in flight by 1.5 when a finger is held down during an attack
 * and divides it again on release, with a flag in the game pool telling which of the two is due.
 */
#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Volley/FastForward.h"

namespace ZazaVediv::Plonko {

// The volley flies faster for as long as a finger is held down.
struct AttackFastForwardSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities touches) override {
        constexpr float kFaster = 1.5f;
        Pool& pool = *pools.game;
        for (const Entity touch : touches) {
            const bool wasFaster = pool.isAttackFastForward();
            if (touch.hasFingerHeldDown() && !wasFaster && Turn::Is(pool, GameStatus::PLAYER_ATTACKING)) {
                pool.IsAttackFastForward(true);
                SpeedUp(pool, kFaster);
                StageUtils::IncreaseFastForwardUsed();
            } else if (touch.hasFingerHeldUp() && wasFaster) {
                pool.IsAttackFastForward(false);
                // The inverse factor: 10 went up to 15 and comes back to 10, and a speed-up by
                // another system in between is kept.
                SpeedUp(pool, 1 / kFaster);
            }
        }
    }
};

}  // namespace ZazaVediv::Plonko
