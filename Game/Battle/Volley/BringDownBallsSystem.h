/*
 * Passes each unit it is given to Recall::BringDown, which marks it dead and takes it out of play.
 */
#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Volley/Recall.h"

namespace ZazaVediv::Plonko {

// Carries out the recall.
struct BringDownBallsSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities units) override {
        for (const Entity unit : units) Recall::BringDown(unit);
    }
};

}  // namespace ZazaVediv::Plonko
