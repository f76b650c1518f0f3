/*
 * Runs the store screen from opening to closing. When it appears it pauses the battle and fills
 * the shelves, at once if the products are known and otherwise when the fetch answers. A tap on a
 * pack goes through OnClickBuyItem, which either swaps diamonds for gold on the spot or starts the
 * purchase inherited from PurchaseMenu. The pack buttons refer to elements of items, so the list
 * is filled once and then left alone.
 */
#include "Game/Interface/Store/StoreMenu.h"

#include <algorithm>

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Core/Context.h"
#include "Framework/Services/StoreSystem/IStore.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Store/StoreItemButtonController.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Services/OfferProvider.h"

namespace ZazaVediv::Plonko {

using Framework::IStore;
using Framework::Product;

void StoreMenu::OnStart() {
    PurchaseMenu::OnStart();
    OnTap(*this, {StoreCloseButton, LeaveStoreButton}, [this] { Close(); });
}

void StoreMenu::OnMenuWillAppear() {
    // This shows the shelves by way of ToggleTransactionInProgress(false), so it has to come
    // before ToggleAccessingStore(true), which hides them again.
    PurchaseMenu::OnMenuWillAppear();
    TogglePause(true);
    IStore& store = GameServices::GetStore();
    if (!store.DidFetchProducts()) {
        ToggleAccessingStore(true);
        store.FetchProducts([this](bool success) { OnFetchProducts(success); });
    } else if (items.empty()) {
        PopulateStore();
    }
    ShowOffers();
    // Asked after ShowOffers, which has just decided whether the offer is on the shelf.
    if (skipRVItem->IsActiveSelf()) ReportOffer("plonko_skiprv", "visible");
}

// The shelves

void StoreMenu::ToggleAccessingStore(bool isAccessing) {
    AccessingStore->SetActive(isAccessing);
    Store->SetActive(!isAccessing);
}

void StoreMenu::OnFetchProducts(bool success) {
    if (success) {
        ToggleAccessingStore(false);
        // The store may have been closed and opened again before the first answer, so a second
        // answer can find the shelves already filled.
        if (items.empty()) PopulateStore();
        return;
    }
    AccessingStore->SetActive(false);  // and the shelves stay away: there is nothing on them
    ShowError(Framework::StoreError::PRODUCTS_NOT_FETCHED);
}

void StoreMenu::PopulateStore() {
    items = Framework::Context::GetInstance().Read<std::vector<StoreItem>>("game_context", "store_data").value();
    for (StoreItemButtonController* pack : Store->GetAllInChildren<StoreItemButtonController>(true)) {
        // Packs are matched by id; one without an item in the catalogue is left as it is.
        const auto item = std::ranges::find(items, pack->id, &StoreItem::id);
        if (item == items.end()) continue;
        // Has to happen before Initialize, which copies the price text.
        if (const Product* product = GameServices::GetStore().GetProductWithID(item->id)) {
            item->priceText = product->localPrice + " " + product->currencyText;
        }
        // The lambda holds a reference to the element inside items. Replacing or resizing the list
        // later would leave the buttons with dangling references.
        pack->Initialize(*item, [this, &item = *item] { OnClickBuyItem(item); });
    }
}

void StoreMenu::ShowOffers() {
    // Freedom from advertisements is offered only where there are interstitials and the player
    // does not have it yet.
    removeAdsItem->SetActive(GameServices::GetAdManager().HasInterstitials() && !PlayerUtils::HasRemoveAds());
    skipRVItem->SetActive(OfferProvider::Instance().IsSkipRVOffered());
}

// The counter

void StoreMenu::OnClickBuyItem(const StoreItem& item) {
    AnalyticsUtils::SendStoreFunnelEvent("item_clicked", "store_menu", item.id);
    // Packs for game currency are settled at once, without the platform and without the waiting
    // sign.
    if (!item.isIAP) return BuyItem(item);
    if (item.type == PackType::SkipRV) ReportOffer(item.id, "click");
    Purchase(item.id);
}

void StoreMenu::BuyItem(const StoreItem& item) {
    // The price is taken first, and if that fails nothing is given. For a pack of 1000 gold at 20
    // diamonds, 20 diamonds go and then 1000 gold come.
    if (!PlayerUtils::SpendCurrency(item.price, Currency::Hard)) return;
    PlayerUtils::EarnCurrency(item.gold, Currency::Soft, true);
    AnalyticsUtils::SendEconEarnEvent("convert", 0, Currency::Soft, item.gold);
    AnalyticsUtils::SendEconSpendEvent("convert", "diamond", 0, Currency::Hard, item.price);
    GameServices::GetAudioService().PlayEffect("purchasesuccessful");
}

void StoreMenu::ToggleTransactionInProgress(bool inProgress) {
    PurchaseMenu::ToggleTransactionInProgress(inProgress);
    Store->SetActive(!inProgress);
}

void StoreMenu::OnPurchased(const Product& product) {
    // A product missing from the catalogue gives null, and then only the funnel event below is
    // sent. A bought offer leaves the shelf at once instead of at the next ShowOffers.
    const StoreItem* item = StoreFactory::Find(product.id);
    if (item && item->type == PackType::SkipRV) skipRVItem->SetActive(false);
    else if (item && item->type == PackType::RemoveAds) removeAdsItem->SetActive(false);
    else if (item) AnalyticsUtils::SendEconEarnEvent("iap", 0, Currency::Hard, item->diamonds);
    AnalyticsUtils::SendStoreFunnelEvent("success", "store_menu", product.id);
}

// The door. The battle outside stands still, and its looping sounds are silent.

void StoreMenu::TogglePause(bool pause) {
    // The screen can appear more than once before it is closed. This keeps one Begin matched with
    // one End.
    if (pause == isPaused) return;
    isPaused = pause;
    IMusicAudio& audio = GameServices::GetAudioService();
    pause ? audio.PauseLoopingSounds() : audio.UnpauseLoopingSounds();
    pause ? _pause.Begin() : _pause.End();
}

// Whether it was closed, or the stage outside ended as it opened.
void StoreMenu::OnMenuDidDisappear() {
    Menu::OnMenuDidDisappear();
    // While the object is still active the pause goes on. If none was begun, the call does
    // nothing.
    if (!Object().IsActiveSelf()) TogglePause(false);
}

// Reached by the store's own buttons, by the leave button of the waiting sign and by Back, so each
// of these is reported as a close.
void StoreMenu::Close() {
    AnalyticsUtils::SendUIEvent("close", "store_menu");
    PurchaseMenu::Close();
}

// Closing the error message leaves the store too, after a failed purchase as well as a failed
// fetch. It pops directly, so neither the tap sound nor the close event of Close follows.
void StoreMenu::OnCloseConnectionErrorMenuButtonClicked() {
    PurchaseMenu::OnCloseConnectionErrorMenuButtonClicked();
    Manager().Pop();
}

}  // namespace ZazaVediv::Plonko
