#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/Views/ViewController.h"

namespace ZazaVediv::Plonko {

// Puts new enemies on their cells. From then on they walk.
struct GridSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities enemies) override {
        for (const Entity enemy : enemies) {
            enemy.view().controller->SetPosition(GridUtils::GetWorldGridPosition(enemy.node().indices));
        }
    }
};

}  // namespace ZazaVediv::Plonko
