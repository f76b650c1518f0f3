#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Entities/Components.h"

namespace ZazaVediv::Plonko {

// Puts new balls and heroes where their flight begins.
struct PositionSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities units) override {
        for (const Entity unit : units) unit.view().controller->SetPosition(unit.position().value);
    }
};

}  // namespace ZazaVediv::Plonko
