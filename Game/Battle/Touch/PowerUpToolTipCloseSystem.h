#pragma once

#include <algorithm>

#include "Engine/Entities/System.h"
#include "Engine/Scene/Scene.h"
#include "Game/Entities/Components.h"
#include "Game/Interface/Battle/OptimizedPowerUpRow.h"

namespace ZazaVediv::Plonko {

// A touch beside the interface closes what a power-up tells about itself.
struct PowerUpToolTipCloseSystem {
    void Execute(Engine::Entities touches) {
        if (std::ranges::all_of(touches, [](const Entity touch) { return touch.isOnGUI(); })) return;
        for (OptimizedPowerUpRow* row : Engine::Scene::FindComponents<OptimizedPowerUpRow>()) row->CloseToolTip();
    }
};

}  // namespace ZazaVediv::Plonko
