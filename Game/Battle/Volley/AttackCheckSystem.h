#pragma once

#include "Game/Battle/Turn.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

// The screen shows the attack's panel for as long as the attack lasts.
struct AttackCheckSystem {
    Pool& pool;

    void Execute() {
        if (Turn::Is(pool, GameStatus::PLAYER_ATTACKING)) UiUtils::OpenAttackContainerStatus();
        else UiUtils::CloseAttackContainerStatus();
    }
};

}  // namespace ZazaVediv::Plonko
