#pragma once

#include <vector>

#include "Engine/Scene/Routine.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Persistence/GivenOnce.h"
#include "Framework/Services/StoreSystem/IStoreService.h"
#include "Framework/Services/StoreSystem/PlatformStoreAdapter.h"

namespace ZazaVediv::Framework {

class IKIAPService;

// Sends every purchase through the maker's screening to the platform, and raises OnPurchaseComplete for the game to
// give what was bought. The purchase is confirmed to the platform only once that is on the disk, so one that a crash or
// a full disk interrupts comes again at the next start. Purchases that were given are recorded in the same file; one of
// them that comes again is only confirmed.
class StoreService : public AbstractService, public IStoreService {
  public:
    void Awake() override;
    void Start() override;
    void Destroy() override { ClearListeners(); }

    bool Initialized() const override { return _adapter.Initialized(); }
    std::vector<StoreProduct> Products() const override { return _adapter.Products(); }
    StoreSubscriptionInfo GetSubscriptionInfo(const std::string& productId) const override {
        return _adapter.GetSubscriptionInfo(productId);
    }
    void SetCustomServerRevenueEventPropertiesFieldsSetter(RevenueFieldsSetter setter) override {
        _revenueFieldsSetters.push_back(std::move(setter));
    }
    void Initialize(const std::vector<StoreProductDefinition>& definitions) override;
    void Purchase(const std::string& productId) override;
    void WithdrawPurchase(const std::string& productId) override;
    void RestorePurchases() override;
    // What is bought from now on is given after the next start.
    void ClearListeners() override;

  private:
    enum class PurchaseState { OFACCheck, Purchasing };
    struct PendingPurchase {
        int number;
        std::string productId;
        PurchaseState state;
    };
    using Pending = std::vector<PendingPurchase>;

    bool IsAvailable(const std::string& productId) const;
    Engine::Routine CheckScreen(int number);
    Pending::iterator FindInCheck(int number);
    void EndScreen(int number, const char* status, std::optional<StorePurchaseFailureReason> failure);
    void EndPurchase(const std::string& productId);
    void OnAdapterPurchaseComplete(const StoreProduct& product);
    void ConfirmWhatIsSaved();
    void SendRevenueEvent(const StoreProduct& product);

    ServiceDependency<IAnalyticsService> _analytics{this};
    ServiceDependency<IPersistencyService> _persistency{this};
    IKIAPService* _screening = nullptr;
    std::vector<RevenueFieldsSetter> _revenueFieldsSetters;
    PlatformStoreAdapter _adapter;
    Pending _pending;  // oldest first
    int _lastNumber = 0;
    const GivenOnce _given{"StoreServiceGivenTransactions"};
    std::vector<std::string> _unconfirmed;  // products that were given
};

}  // namespace ZazaVediv::Framework
