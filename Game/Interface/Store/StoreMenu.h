/*
 * Adds shelves of packs and a pause of the battle to the purchase flow of PurchaseMenu. While
 * products are being fetched AccessingStore stands in the place of Store, and during a purchase
 * the inherited TransactionInProgress does.
 */
#pragma once

#include <vector>

#include "Game/Battle/BattlePause.h"
#include "Game/Interface/Store/PurchaseMenu.h"
#include "Game/Services/StoreItem.h"

namespace ZazaVediv::Plonko {

// Gold for diamonds, and diamonds and freedom from advertisements for money. A battle stands still until it closes.
class StoreMenu : public PurchaseMenu {
  public:
    void OnMenuWillAppear() override;
    void OnMenuDidDisappear() override;

    FIELDS_AND_BASE(StoreMenu, PurchaseMenu, StoreCloseButton, AccessingStore, LeaveStoreButton, Store, removeAdsItem,
                    skipRVItem)

  protected:
    void OnStart() override;
    void ToggleTransactionInProgress(bool inProgress) override;
    void OnPurchased(const Framework::Product& product) override;
    void OnCloseConnectionErrorMenuButtonClicked() override;
    void Close() override;

  private:
    void ToggleAccessingStore(bool isAccessing);
    void OnFetchProducts(bool success);
    void PopulateStore();
    void ShowOffers();
    void OnClickBuyItem(const StoreItem& item);
    void BuyItem(const StoreItem& item);

    void TogglePause(bool pause);

    Engine::Ref<Engine::Button> StoreCloseButton, LeaveStoreButton;
    Engine::Ref<Engine::SceneObject> AccessingStore, Store, removeAdsItem, skipRVItem;

    // Empty until PopulateStore has run, which is how the screen knows whether the shelves are
    // filled. The pack buttons refer to its elements.
    std::vector<StoreItem> items;
    // Whether _pause has begun and the looping sounds are paused; changed only in TogglePause.
    bool isPaused = false;
    BattlePause _pause;
};

}  // namespace ZazaVediv::Plonko
