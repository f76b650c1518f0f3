#include "Game/Interface/Store/PurchaseMenu.h"

#include "Engine/Scene/SceneObject.h"
#include "Framework/Services/StoreSystem/IPurchaseHandlerService.h"
#include "Framework/Services/StoreSystem/IStore.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Store/PurchaseInformationController.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/AnalyticsUtils.h"

namespace ZazaVediv::Plonko {

using Framework::Product;
using Framework::StoreError;

void ReportOffer(std::string_view productId, std::string_view step) {
    if (productId == "plonko_skiprv") AnalyticsUtils::SendOfferEvent("skip_rewarded_offer", step);
    if (productId == "plonko_starterpack") AnalyticsUtils::SendOfferEvent("starterPack", step);
}

void PurchaseMenu::OnStart() {
    OnTap(*this, {ConnectionErrorCloseButton, ConnectionErrorOkButton},
          [this] { OnCloseConnectionErrorMenuButtonClicked(); });
    OnTap(*this, {LeavePurchaseButton}, [this] { Close(); });
}

// An answer may have come after the player had left, or not yet.
void PurchaseMenu::OnMenuWillAppear() {
    Menu::OnMenuWillAppear();
    ToggleTransactionInProgress(false);
    ConnectionErrorPopUp->SetActive(false);
}

bool PurchaseMenu::IsInFront() const { return Manager().ActiveMenu() == this; }

void PurchaseMenu::Close() {
    PlayTap();
    Manager().Pop();
}

void PurchaseMenu::ToggleTransactionInProgress(bool inProgress) { TransactionInProgress->SetActive(inProgress); }

void PurchaseMenu::Purchase(const std::string& productId) {
    ToggleTransactionInProgress(true);
    const auto confirm = [this](const Product& product) {
        OnIAPItemPurchaseSuccess(product);
        return true;
    };
    const auto fail = [this, productId](StoreError error) {
        OnIAPItemPurchaseFail(productId, error == StoreError::PURCHASE_CANCELLED);
    };
    const auto defer = [this] {
        ToggleTransactionInProgress(false);
        if (!IsInFront()) return;
        MenuSystem::PurchaseInformationController::Instance().ShowWithPurchaseDeferred(nullptr);
    };
    GameServices::GetStore().PurchaseProductWithID(productId, confirm, fail, defer);
}

void PurchaseMenu::OnIAPItemPurchaseSuccess(const Product& product) {
    ToggleTransactionInProgress(false);
    GameServices::GetAudioService().PlayEffect("purchasesuccessful");
    // Who has left reads of it at the next opportunity.
    if (IsInFront()) GameServices::GetPurchaseHandlerService().Commit(product.id);
    OnPurchased(product);
    ReportOffer(product.id, "success");
}

void PurchaseMenu::OnIAPItemPurchaseFail(const std::string& productId, bool isCancelled) {
    ToggleTransactionInProgress(false);
    ReportOffer(productId, "fail");
    AnalyticsUtils::SendStoreFunnelEvent(isCancelled ? "cancel" : "fail", "store_menu", productId);
    if (!IsInFront()) return;
    GameServices::GetAudioService().PlayEffect("purchasefailed");
    ConnectionErrorPopUp->SetActive(true);
}

void PurchaseMenu::OnCloseConnectionErrorMenuButtonClicked() { ConnectionErrorPopUp->SetActive(false); }

}  // namespace ZazaVediv::Plonko
