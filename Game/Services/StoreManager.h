#pragma once

#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/StoreSystem/IStore.h"

namespace ZazaVediv::Plonko {

// Gives the player what was bought for money. Purchases arrive here however they came to be complete: at once, after
// somebody's approval, or while the game was closed.
class StoreManager : public Framework::AbstractService, public Framework::IService {
  public:
    void Start() override;

  private:
    void HandleOnPurchaseProduct(const Framework::Product& product);

    Framework::ServiceDependency<Framework::IStore> _store{this};
};

}  // namespace ZazaVediv::Plonko
