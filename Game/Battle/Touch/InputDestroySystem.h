#pragma once

#include "Engine/Entities/System.h"
#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// Every touch has been seen by all steps: away with it.
struct InputDestroySystem {
    Pool& pool;

    void Execute(Engine::Entities touches) {
        for (const Entity touch : touches) pool.DestroyEntity(touch);
    }
};

}  // namespace ZazaVediv::Plonko
