#pragma once

#include "Game/Battle/Turn.h"
#include "Game/Entities/Pools.h"

namespace ZazaVediv::Plonko {

// The player has let go of the aim: the volley starts in this very pass.
struct AttackStartSystem {
    Pools& pools;

    void Execute() {
        pools.game->IsAttackStart(false);
        if (Turn::GoTo(*pools.game, GameStatus::PLAYER_START_ATTACK)) {
            pools.common->CreateEntity().AddMageAnimation("attack");
        }
    }
};

}  // namespace ZazaVediv::Plonko
