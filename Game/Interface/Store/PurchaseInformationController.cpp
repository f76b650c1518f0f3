/*
 * Presents the popup that tells of a completed or a deferred purchase and hands it the action to
 * run once it has gone. The two messages differ only in their term and meet in Show.
 */
#include "Game/Interface/Store/PurchaseInformationController.h"

#include "Engine/Localisation/Localisation.h"
#include "Framework/Services/StoreSystem/IPurchaseHandlerService.h"
#include "Game/Core/GameServices.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Interface/Store/PurchaseInformationPopup.h"

namespace MenuSystem {

void PurchaseInformationController::CheckAndHandleDeferredPurchase(Engine::Callback<void()> postAction) {
    auto& purchases = ZazaVediv::Plonko::GameServices::GetPurchaseHandlerService();
    // With nothing to tell, the action runs at once, within this call.
    if (!purchases.HasUnhandledPurchaseItem()) return postAction();
    ShowWithPurchaseCompleted([&purchases, postAction = std::move(postAction)] {
        // Committed only after the popup has gone. If it could not be presented, the purchases
        // stay unhandled and a later check finds them again.
        purchases.CommitAll();
        postAction();
    });
}

void PurchaseInformationController::ShowWithPurchaseCompleted(Engine::Callback<void()> onHide) {
    Show("key_complete_message", std::move(onHide));
}

void PurchaseInformationController::ShowWithPurchaseDeferred(Engine::Callback<void()> onHide) {
    Show("key_deferred_message", std::move(onHide));
}

// While one message is in front another one is dropped, with what should follow it.
void PurchaseInformationController::Show(const char* term, Engine::Callback<void()> onHide) {
    // The cast gives null when no popup of this type was presented, and the action is then not
    // kept anywhere.
    auto* popup = dynamic_cast<PurchaseInformationPopup*>(_menuManager->PresentMenu(MenuType::PurchaseInformation));
    if (popup) popup->ShowMessage(Engine::Localisation::Get(term), std::move(onHide));
}

}  // namespace MenuSystem
