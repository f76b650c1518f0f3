#pragma once

#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Draws the eye to the power-ups when enemies have come close to the wall, and reminds a new player of them.
struct HighlightPowerUpSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override;
};

}  // namespace ZazaVediv::Plonko
