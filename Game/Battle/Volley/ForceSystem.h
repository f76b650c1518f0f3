/*
 * Gives each new unit its starting push, direction times strength, through the body of its view,
 * which must exist by then.
 */
#pragma once

#include "Engine/Physics/Body.h"
#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Entities/Components.h"

namespace ZazaVediv::Plonko {

// Pushes the new balls and heroes off, once.
struct ForceSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities units) override {
        for (const Entity unit : units) {
            const ForceComponent& force = unit.force();
            unit.view().controller->Body().AddForce(force.direction.XY() * force.strength);
            // Comes after the push, which still reads the component, and keeps it from being
            // repeated.
            unit.RemoveForce();
        }
    }
};

}  // namespace ZazaVediv::Plonko
