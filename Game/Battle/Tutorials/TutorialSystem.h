#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Turn.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

// What the battle wants to explain waits until the player may aim. Nothing more is explained once the wall has fallen.
struct TutorialSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        const Entity commander = pool.commanderEntity();
        if (!commander || commander.health().value <= 0) return;
        for (const Entity request : pool.GetGroup(GameMatcher::Tutorial).GetEntities()) {
            TutorialController::context.AddTrigger(request.tutorial().id);
            request.IsDead(true);
        }
    }
};

}  // namespace ZazaVediv::Plonko
