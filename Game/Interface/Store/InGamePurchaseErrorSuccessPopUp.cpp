/*
 * Sends a player who cannot pay on to the store: one button only closes the popup, the other
 * closes it, opens the store and reports to analytics where the visit came from.
 */
#include "Game/Interface/Store/InGamePurchaseErrorSuccessPopUp.h"

#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/AnalyticsUtils.h"

namespace ZazaVediv::Plonko {

void InGamePurchaseErrorSuccessPopUp::OnStart() {
    OnTap(*this, {OkButtonStage}, &InGamePurchaseErrorSuccessPopUp::GoToStore);
    OnTap(*this, {CancelButtonStage}, &InGamePurchaseErrorSuccessPopUp::Close);
}

void InGamePurchaseErrorSuccessPopUp::Close() {
    PlayTap();
    Manager().Pop();
}

void InGamePurchaseErrorSuccessPopUp::GoToStore() {
    // Pops this popup before the store is presented, so that leaving the store does not lead back
    // to it. Close plays the tap sound as well.
    Close();
    Manager().PresentMenu(MenuSystem::MenuType::Store);
    AnalyticsUtils::SendUIEvent("store", "ingame_menu");
    AnalyticsUtils::SendStoreFunnelEvent("store_open", "ingame_menu");
}

}  // namespace ZazaVediv::Plonko
