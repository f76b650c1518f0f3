#pragma once

#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// The enemies move, and poison works in those who carry it: once.
struct PoisonHeroSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override;
};

}  // namespace ZazaVediv::Plonko
