#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Turn.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

// The screen shows the attack's panel for as long as the attack lasts.
struct AttackCheckSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        if (Turn::Is(pool, GameStatus::PLAYER_ATTACKING)) UiUtils::OpenAttackContainerStatus();
        else UiUtils::CloseAttackContainerStatus();
    }
};

}  // namespace ZazaVediv::Plonko
