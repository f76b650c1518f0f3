#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

// The enemy with the chest is about to get away with it.
struct ChestWarningSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        TutorialController::context.RemoveTrigger("chest_warning");  // it may have fallen since
        const Entity carrier = pool.chestEntity();
        if (!carrier || !carrier.hasSpeed()) return;
        constexpr int kDistance = 2;  // moves of one row before the wall
        const int warnedFrom = pool.grid().size.height - carrier.speed().value - kDistance;
        if (GridUtils::GetBottomIndexY(carrier) >= warnedFrom) pool.CreateEntity().AddTutorial("chest_warning");
    }
};

}  // namespace ZazaVediv::Plonko
