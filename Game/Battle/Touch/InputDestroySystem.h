#pragma once

#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Every touch has been seen by all steps: away with it.
struct InputDestroySystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities touches) override {
        for (const Entity touch : touches) pools.input->DestroyEntity(touch);
    }
};

}  // namespace ZazaVediv::Plonko
