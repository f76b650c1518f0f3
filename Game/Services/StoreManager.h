#pragma once

#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/StoreSystem/IStore.h"

namespace ZazaVediv::Plonko {

// Gives the player what was bought for money. Purchases arrive here however they came to be complete: at once, after
// somebody's approval, or while the game was closed.
class StoreManager : public Framework::AbstractService, public Framework::IService {
  public:
    static constexpr const char* COIN_DOUBLER_KEY = "has_coin_doubler";
    static constexpr const char* REMOVE_ADS_KEY = "has_remove_ads";
    static constexpr const char* STARTER_PACK_KEY = "has_starter_pack";

    void Start() override;

    // Purchases that are recorded here only, under the keys above. What the game's own products give stands in the
    // player's record.
    bool hasCoinDoubler = false, hasRemoveAds = false, hasStarterPack = false;
    void OnBuyCoinDoubler();
    void OnBuyRemoveAds();
    Engine::Event<> OnStoreUpdate;  // one of the two was recorded

  private:
    void HandleOnPurchaseProduct(const Framework::Product& product);

    Framework::ServiceDependency<Framework::IStore> _store{this};
};

}  // namespace ZazaVediv::Plonko
