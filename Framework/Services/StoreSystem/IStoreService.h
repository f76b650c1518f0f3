#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Framework/Core/IService.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/StoreSystem/StoreEvents.h"

namespace ZazaVediv::Framework {

// The platform's shop, with the maker's own checks before each purchase. Whoever gives something for a purchase does so
// while OnPurchaseComplete is raised, and stores it: once that is on the disk, the platform forgets the purchase.
class IStoreService : public IService, public StoreEvents {
  public:
    virtual bool Initialized() const = 0;
    // None before that.
    virtual std::vector<StoreProduct> Products() const = 0;
    // By our id, or by that of the platform's shop. What there is not is given as a product that cannot be bought.
    StoreProduct GetProductWithId(const std::string& productId) const;
    StoreProduct GetProductWithStoreSpecificId(const std::string& productId) const;
    StoreProduct GetProduct(const std::string& productId) const;  // by either
    virtual StoreSubscriptionInfo GetSubscriptionInfo(const std::string& productId) const = 0;

    // Gives the parameters of a report of income in their place. Of several the last one holds.
    using RevenueFieldsSetter = std::function<EventData(const EventData&)>;
    virtual void SetCustomServerRevenueEventPropertiesFieldsSetter(RevenueFieldsSetter setter) = 0;

    virtual void Initialize(const std::vector<StoreProductDefinition>& definitions) = 0;
    // Ends in one of the three events of a purchase, perhaps inside the call.
    virtual void Purchase(const std::string& productId) = 0;
    // The player does not wait for it any more. It fails as one that he cancelled, unless the platform has it by now.
    virtual void WithdrawPurchase(const std::string& productId) = 0;
    virtual void RestorePurchases() = 0;
};

}  // namespace ZazaVediv::Framework
