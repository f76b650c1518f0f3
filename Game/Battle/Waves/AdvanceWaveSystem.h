#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

// The next wave comes. Waves are counted on when there are no more of them.
struct AdvanceWaveSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        if (PlayerUtils::GetCurrentWave() == 0) TutorialController::context.AddTrigger("first_wave_spawned");
        PlayerUtils::AdvanceWave();
    }
};

}  // namespace ZazaVediv::Plonko
