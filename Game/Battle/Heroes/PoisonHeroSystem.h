#pragma once

#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// The enemies move, and poison works in those who carry it: once.
struct PoisonHeroSystem {
    Pool& pool;

    void Execute();
};

}  // namespace ZazaVediv::Plonko
