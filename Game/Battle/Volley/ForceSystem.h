#pragma once

#include "Engine/Entities/System.h"
#include "Engine/Physics/Body.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Entities/Components.h"

namespace ZazaVediv::Plonko {

// Pushes the new balls and heroes off, once.
struct ForceSystem {
    void Execute(Engine::Entities units) {
        for (const Entity unit : units) {
            const ForceComponent& force = unit.force();
            unit.view().controller->Body().AddForce(force.direction.XY() * force.strength);
            unit.RemoveForce();
        }
    }
};

}  // namespace ZazaVediv::Plonko
