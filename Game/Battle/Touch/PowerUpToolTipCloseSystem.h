#pragma once

#include <algorithm>

#include "Game/Battle/BattleStep.h"
#include "Game/Entities/Components.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

// A touch beside the interface closes what a power-up tells about itself.
struct PowerUpToolTipCloseSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities touches) override {
        if (std::ranges::all_of(touches, [](const Entity touch) { return touch.isOnGUI(); })) return;
        UiUtils::OnClosePowerUpToolTips.Raise();
    }
};

}  // namespace ZazaVediv::Plonko
