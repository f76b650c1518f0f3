#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Volley/Recall.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

// Nobody is left on the board: what still flies is called back.
struct AutomaticEndAttackSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        if (pools.game->GetGroup(GameMatcher::Enemy).Count() > 0) return;
        for (const Entity unit : Recall::Units(*pools.game)) Recall::BringDown(unit);
        pools.common->CreateEntity().AddMageAnimation("idle");
        UiUtils::CloseMageAnimation();
    }
};

}  // namespace ZazaVediv::Plonko
