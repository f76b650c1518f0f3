#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Core/Trackable.h"
#include "Engine/Records/Json.h"
#include "Framework/Services/StoreSystem/StoreEvents.h"

namespace ZazaVediv::Framework {

// Speaks with the platform's shop, and puts what it says into the store's own words.
class PlatformStoreAdapter : public Engine::Trackable, public StoreEvents {
  public:
    PlatformStoreAdapter();

    bool Initialized() const;
    std::vector<StoreProduct> Products() const;
    StoreSubscriptionInfo GetSubscriptionInfo(const std::string& productId) const;
    void Initialize(const std::vector<StoreProductDefinition>& definitions);

    void Purchase(const std::string& productId);
    // A complete purchase is reported again at every start until this is called.
    void CompletePurchase(const std::string& productId);
    void RestorePurchases();

    // "receipt" and "signature", for servers that check a purchase; nothing without a readable receipt.
    static Engine::OrderedMap<std::string> GetReceiptDictionary(const StoreProduct& product);
};

}  // namespace ZazaVediv::Framework
