#pragma once

#include "Engine/Entities/System.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Entities/Components.h"

namespace ZazaVediv::Plonko {

// Puts new balls and heroes where their flight begins.
struct PositionSystem {
    void Execute(Engine::Entities units) {
        for (const Entity unit : units) unit.view().controller->SetPosition(unit.position().value);
    }
};

}  // namespace ZazaVediv::Plonko
