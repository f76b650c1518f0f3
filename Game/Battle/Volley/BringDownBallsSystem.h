#pragma once

#include "Engine/Entities/System.h"
#include "Game/Battle/Volley/Recall.h"

namespace ZazaVediv::Plonko {

// Carries out the recall.
struct BringDownBallsSystem {
    void Execute(Engine::Entities units) {
        for (const Entity unit : units) Recall::BringDown(unit);
    }
};

}  // namespace ZazaVediv::Plonko
