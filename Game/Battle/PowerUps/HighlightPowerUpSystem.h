#pragma once

#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// Draws the eye to the power-ups when enemies have come close to the wall, and reminds a new player of them.
struct HighlightPowerUpSystem {
    Pool& pool;

    void Execute();
};

}  // namespace ZazaVediv::Plonko
