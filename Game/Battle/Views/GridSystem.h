#pragma once

#include "Engine/Entities/System.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/Views/ViewController.h"

namespace ZazaVediv::Plonko {

// Puts new enemies on their cells. From then on they walk.
struct GridSystem {
    void Execute(Engine::Entities enemies) {
        for (const Entity enemy : enemies) {
            enemy.view().controller->SetPosition(GridUtils::GetWorldGridPosition(enemy.node().indices));
        }
    }
};

}  // namespace ZazaVediv::Plonko
