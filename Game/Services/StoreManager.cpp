/*
 * Turns completed purchases into what they give the player. Start subscribes to the store, and
 * HandleOnPurchaseProduct then picks by product id what goes into the player's record; the amounts
 * come from the store table, not from the product. OnBuyCoinDoubler and OnBuyRemoveAds stand apart
 * from this path and write flags of their own.
 */
#include "Game/Services/StoreManager.h"

#include <utility>

#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Player/HatFactory.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Services/StoreItem.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

void StoreManager::Start() {
    hasRemoveAds = GameServices::GetDB().GetBool(REMOVE_ADS_KEY, false);
    _store->OnPurchaseProduct.Subscribe(this, [this](const auto& product) { HandleOnPurchaseProduct(product); }).Keep();
}

void StoreManager::OnBuyCoinDoubler() {
    // The exchange sets the flag and tells whether it was set already, so a second call neither
    // stores nor raises anything.
    if (std::exchange(hasCoinDoubler, true)) return;
    GameServices::GetDB().SetBool(COIN_DOUBLER_KEY, true, true);
    OnStoreUpdate.Raise();
}

void StoreManager::OnBuyRemoveAds() {
    if (std::exchange(hasRemoveAds, true)) return;
    GameServices::GetDB().SetBool(REMOVE_ADS_KEY, true, true);
    GameServices::GetDB().SetBool("ADS_ENABLED", false, true);
    OnStoreUpdate.Raise();
}

static void GiveStarterPack(const StoreItem* item) {
    HatFactory::Instance().UnlockHat("HatViking");
    if (item) {
        PlayerUtils::EarnCurrency(item->diamonds, Currency::Hard, false);
        PlayerUtils::EarnCurrency(item->gold, Currency::Soft, false);
    }
    PlayerUtils::AddStarterPack();
    // Last, so that the gifts and the mark that they were given are saved together.
    PlayerUtils::Save();
}

void StoreManager::HandleOnPurchaseProduct(const Framework::Product& product) {
    // First what may go wrong: a purchase that was not given to its end comes again.
    GameServices::GetAudioService().PlayEffect("purchasesuccessful");
    GameServices::GetAdManager().HideBanner();
    const StoreItem* item = StoreFactory::Find(product.id);
    if (product.id == "plonko_removeads") {
        PlayerUtils::AddRemoveAds();
    } else if (product.id == "plonko_skiprv") {
        PlayerUtils::AddSkipRV();
        UiUtils::UpdateRewardedStatus(true);
    } else if (product.id == "plonko_starterpack") {
        // The same purchase may arrive again; a pack already in the record gives nothing twice.
        if (!PlayerUtils::HasStarterPack()) GiveStarterPack(item);
    } else if (item && item->type == PackType::DiamondPack) {
        PlayerUtils::EarnCurrency(item->diamonds, Currency::Hard, true);
    }
    PlayerUtils::SetDidIAP(true, true);
}

}  // namespace ZazaVediv::Plonko
