#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Turn.h"

namespace ZazaVediv::Plonko {

// The player has let go of the aim: the volley starts in this very pass.
struct AttackStartSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        if (!pools.game->isAttackStart()) return;  // it was no aim after all
        pools.game->IsAttackStart(false);
        if (Turn::GoTo(*pools.game, GameStatus::PLAYER_START_ATTACK)) {
            pools.common->CreateEntity().AddMageAnimation("attack");
        }
    }
};

}  // namespace ZazaVediv::Plonko
