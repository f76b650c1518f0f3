/*
 * Passes requests that arrive as UiUtils events on to the rows of power-ups, which keep their own
 * tooltip state. The connections last from OnEnable to OnDisable, so a disabled manager reacts to
 * none of them.
 */
#include "Game/Interface/Battle/PowerUpManager.h"

#include <algorithm>

#include "Engine/Input/TouchRouter.h"
#include "Game/Interface/Battle/OptimizedPowerUpRow.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

void PowerUpManager::OnEnable() {
    _disabling = UiUtils::OnDisablePowerUpButtons.Subscribe(this, [this] { DisableButtons(); });
    _enabling = UiUtils::OnEnablePowerUpButtons.Subscribe(this, [this] { EnableButtons(); });
    _closing = UiUtils::OnClosePowerUpToolTips.Subscribe(this, [this] {
        // Has to be asked before CloseTooltips, which clears the rows' flags. The touch is taken
        // only if it had a tooltip to close.
        if (isPowerUpTooltipsOn()) Engine::TouchRouter::Take();
        CloseTooltips();
    });
}

void PowerUpManager::OnDisable() {
    _disabling.Leave();
    _enabling.Leave();
    _closing.Leave();
}

void PowerUpManager::CloseTooltips() {
    for (const auto& row : optimizedPowerUp) row->CloseToolTip();
}

bool PowerUpManager::isPowerUpTooltipsOn() const {
    return std::ranges::any_of(optimizedPowerUp, [](const auto& row) { return row->IsToolTipOn(); });
}

void PowerUpManager::DisableButtons() {
    for (const auto& row : optimizedPowerUp) {
        row->SetUsable(false);
        row->CloseToolTip();
    }
}

void PowerUpManager::EnableButtons() {
    for (const auto& row : optimizedPowerUp) {
        // A row without a charge is not switched off here, only left alone; DisableButtons has to
        // come first for that.
        if (row->HasCharge()) row->SetUsable(true);
    }
}

}  // namespace ZazaVediv::Plonko
