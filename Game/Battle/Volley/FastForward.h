#pragma once

#include "Engine/Physics/Body.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Battle/Volley/Recall.h"

namespace ZazaVediv::Plonko {

// Makes every ball and hero in flight so many times as fast.
inline void SpeedUp(Pool& pool, float factor) {
    for (const Entity unit : Recall::Units(pool)) {
        if (!unit.hasView()) continue;
        Engine::Body& body = unit.view().controller->Body();
        body.SetVelocity(body.Velocity() * factor);
    }
}

}  // namespace ZazaVediv::Plonko
