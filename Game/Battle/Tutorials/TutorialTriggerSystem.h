/*
 * Files a tutorial request as an entity when the current stage is the one that unlocks power-up 0
 * or 1. TutorialSystem collects these requests later.
 */
#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Content/PowerUpFactory.h"

namespace ZazaVediv::Plonko {

// The stage that brings a power-up explains it.
struct TutorialTriggerSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        const PowerUpFactory& powerUps = PowerUpFactory::Instance();
        for (const auto& [powerUp, id] :
             {std::pair{0, "powerup1_tutorial_started"}, {1, "powerup2_tutorial_started"}}) {
            // Both may unlock at the same stage; then two requests are made.
            const bool isNew = StageUtils::GetStage() == powerUps.GetPowerUpUnlockStage(powerUp);
            if (isNew) pool.CreateEntity().AddTutorial(id);
        }
    }
};

}  // namespace ZazaVediv::Plonko
