#pragma once

#include <string>

#include "Game/Battle/Commander/MageController.h"
#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// Plays what the volley asks of the commander's figure; asked for the same again, it just goes on.
struct MageAnimationSystem {
    Pool& pool;
    std::string lastTrigger;

    explicit MageAnimationSystem(Pool& pool) : pool(pool) {}

    void Execute(Engine::Entities requests) {
        for (const Entity request : requests) {
            const std::string& name = request.mageAnimation().name;
            if (name != lastTrigger) MageController::Instance().Play(name);
            lastTrigger = name;
            pool.DestroyEntity(request);
        }
    }
};

}  // namespace ZazaVediv::Plonko
