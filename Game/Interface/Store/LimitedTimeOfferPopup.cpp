/*
 * Sells one fixed product through the purchase flow inherited from PurchaseMenu. Price, reward and
 * contents are filled in anew each time the popup is about to appear. A tap on the purchase button
 * hands over to the base class, which comes back through the overrides to hide the offer while it
 * waits and to close the popup after success.
 */
#include "Game/Interface/Store/LimitedTimeOfferPopup.h"

#include "Engine/Localisation/Localisation.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/StoreSystem/IStore.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Taps.h"
#include "Game/Services/StoreItem.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

static constexpr const char* kStarterPack = "plonko_starterpack";

void LimitedTimeOfferPopup::OnStart() {
    PurchaseMenu::OnStart();
    OnTap(*this, {_closeButton}, [this] { Close(); });
    OnTap(*this, {_purchaseButton}, [this] {
        PlayTap();
        Purchase(kStarterPack);
    });
}

void LimitedTimeOfferPopup::OnMenuWillAppear() {
    const StoreItem& item = Engine::Need(StoreFactory::Find(kStarterPack), "the starter pack");
    const Framework::Product* product = GameServices::GetStore().GetProductWithID(kStarterPack);
    // The store's own price wins: "4.99" and "USD" become "4.99 USD". If the store does not know
    // the product, the catalogue's text is shown.
    UiUtils::UpdateLimitedTimeOfferPriceText(
        Engine::Localisation::Number(product ? product->localPrice + " " + product->currencyText : item.priceText));
    UiUtils::UpdateLimitedTimeOfferRewardText(item.diamonds, item.gold);
    const bool endsAds = GameServices::GetAdManager().HasInterstitials();
    contents->SetTerm(endsAds ? item.contents : "key_StarterPackHat");
    // Reaches the override of ToggleTransactionInProgress below with false, which shows the offer
    // again if the last visit ended while waiting.
    PurchaseMenu::OnMenuWillAppear();
}

void LimitedTimeOfferPopup::ToggleTransactionInProgress(bool inProgress) {
    PurchaseMenu::ToggleTransactionInProgress(inProgress);
    Content->SetActive(!inProgress);
}

void LimitedTimeOfferPopup::OnPurchased(const Framework::Product&) {
    // Another screen may be in front by now, and Pop would then close that one.
    if (IsInFront()) Manager().Pop();
    GameServices::GetDB().SetBool("can_show_shiny_button", true, true);
}

}  // namespace ZazaVediv::Plonko
