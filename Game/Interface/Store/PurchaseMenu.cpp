/*
 * Carries a purchase for money from the tap to the store's answer, on behalf of the screens
 * derived from it. Purchase shows the waiting sign and gives the store three callbacks, for
 * success, failure and deferral. Each of them first takes the sign away, and then asks whether
 * this screen is still in front before it shows or commits anything. Derived screens join in by
 * overriding the virtual methods.
 */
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

// An override has to call this, or the buttons of the error message and of the waiting sign do
// nothing. The lambdas call virtual methods, so a tap reaches the override of the derived screen.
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

void PurchaseMenu::OnMenuWillDisappear() {
    Menu::OnMenuWillDisappear();
    // The exchange clears the id, so a purchase is withdrawn at most once, and leaving without
    // having bought anything asks nothing of the store.
    if (!_purchased.empty()) GameServices::GetStore().WithdrawPurchase(std::exchange(_purchased, ""));
}

void PurchaseMenu::OnBackButtonClicked() {
    // Back belongs to the error message first. Only when none is open does it leave the screen.
    if (ConnectionErrorPopUp->IsActiveSelf()) OnCloseConnectionErrorMenuButtonClicked();
    else Close();
}

bool PurchaseMenu::IsInFront() const { return Manager().ActiveMenu() == this; }

void PurchaseMenu::Close() {
    PlayTap();
    Manager().Pop();
}

void PurchaseMenu::ToggleTransactionInProgress(bool inProgress) { TransactionInProgress->SetActive(inProgress); }

void PurchaseMenu::Purchase(const std::string& productId) {
    // Sign and id are set before the store is asked. If it answered within the call, setting the
    // sign afterwards would leave it on.
    ToggleTransactionInProgress(true);
    _purchased = productId;
    const auto confirm = [this](const Product& product) {
        OnIAPItemPurchaseSuccess(product);
        return true;
    };
    // The id is copied into the lambda, because the parameter is a reference and the answer may
    // come long after this method has returned.
    const auto fail = [this, productId](StoreError error) { OnIAPItemPurchaseFail(productId, error); };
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
    // Comes after the commit, because an override may close the screen, as the starter pack does,
    // and IsInFront would then be false.
    OnPurchased(product);
    ReportOffer(product.id, "success");
}

void PurchaseMenu::OnIAPItemPurchaseFail(const std::string& productId, StoreError error) {
    ToggleTransactionInProgress(false);
    ReportOffer(productId, "fail");
    const bool isCancelled = error == StoreError::PURCHASE_CANCELLED;
    // Sent even if the player has left; only the sound and the message below need the screen in
    // front. Cancelling counts as "cancel" here, while the offer event above says "fail" in both
    // cases.
    AnalyticsUtils::SendStoreFunnelEvent(isCancelled ? "cancel" : "fail", "store_menu", productId);
    if (!IsInFront()) return;
    GameServices::GetAudioService().PlayEffect("purchasefailed");
    ShowError(error);
}

// Gives the term to be translated, not the text itself. An error without a case of its own ends at
// key_StoreRefused, so a new one still gets a message.
static const char* SentenceOn(StoreError error) {
    switch (error) {
        case StoreError::PURCHASE_CANCELLED: return "key_StoreError";
        case StoreError::ALREADY_OWNED: return "key_StoreOwned";
        case StoreError::PURCHASE_PENDING: return "key_StorePending";
        case StoreError::PRODUCTS_NOT_FETCHED:
        case StoreError::NO_ANSWER: return "key_RestoreFail";
        default: return "key_StoreRefused";
    }
}

void PurchaseMenu::ShowError(StoreError error) {
    ConnectionErrorText->SetTerm(SentenceOn(error));
    ConnectionErrorPopUp->SetActive(true);
}

void PurchaseMenu::OnCloseConnectionErrorMenuButtonClicked() { ConnectionErrorPopUp->SetActive(false); }

}  // namespace ZazaVediv::Plonko
