/*
 * Keeps the configured products, the fetched ones and the callbacks of requests under way, and
 * answers the game's questions about its state from these. The configured list is fixed at
 * construction and decides what can be bought; the fetched list appears when the store opens.
 * Requests pass to the store service, whose events come back to the private handlers. Start must
 * run before any request, as it makes the subscriptions that bring the answers.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Attribution/IAttributionService.h"
#include "Framework/Services/StoreSystem/Config.h"
#include "Framework/Services/StoreSystem/IStore.h"
#include "Framework/Services/StoreSystem/IStoreService.h"

namespace ZazaVediv::Framework {

// The game's store over the store service. It begins to fetch the configured products at its start.
class IAPStoreServiceAdapter : public AbstractService, public IStore {
  public:
    // Copies the products, so the config is not needed after construction.
    explicit IAPStoreServiceAdapter(const Config& config) : _configured(config.DefaultProducts()) {}

    void Start() override;

    const std::optional<Products>& GetProducts() const override { return _products; }
    bool IsFetchingProducts() const override { return _isFetchingProducts; }
    // Until the purchase has ended or waits for somebody's approval.
    bool IsPurchasingProduct() const override { return !_purchaseCallbacks.empty(); }
    bool IsRestoringPurchases() const override { return !_restoreCallbacks.empty(); }
    // Tries again after a failure.
    void FetchProducts(Engine::Callback<void(bool success)> callback) override;
    void PurchaseProductWithID(const std::string& productID, ConfirmCallback confirm, FailureCallback failure,
                               Engine::Callback<void()> deferred) override;
    // Leaves the callbacks queued: the store reports the withdrawn purchase as failed, and
    // OnPurchaseFailed then takes and answers them.
    void WithdrawPurchase(const std::string& productID) override { _storeService->WithdrawPurchase(productID); }
    void RestorePurchases(Engine::Callback<void(bool success)> callback) override;
    void PurchaseProductWithType(int productType, ConfirmCallback confirm, FailureCallback failure,
                                 Engine::Callback<void()> deferred) override;

  private:
    struct PurchaseCallbackWrapper {
        std::string productId;
        ConfirmCallback OnConfirm;
        FailureCallback OnFailure;
        Engine::Callback<void()> OnDeferred;
    };

    const Product* FindConfigured(std::string_view id) const;
    void Initialize();
    void OnStoreInitialized();
    void EndFetch(bool success);
    // Takes the oldest callbacks that wait for that product off the list.
    PurchaseCallbackWrapper TakeCallbacks(const std::string& productId);
    void OnPurchaseComplete(const StoreProduct& product);
    void OnPurchaseFailed(const std::string& productId, StorePurchaseFailureReason reason);

    ServiceDependency<IStoreService> _storeService{this};
    ServiceDependency<IAttributionService> _attribution{this};
    // Never changes, so the pointers that FindConfigured gives stay valid as long as the adapter
    // lives.
    const Products _configured;
    // Empty until the store has opened; a failed fetch leaves it so.
    std::optional<Products> _products;
    bool _isFetchingProducts = false;
    // One result answers all the fetch callbacks together, but only the first of the restore
    // callbacks.
    std::vector<Engine::Callback<void(bool)>> _fetchCallbacks, _restoreCallbacks;
    // In the order of the requests; the same product may be in it more than once.
    std::vector<PurchaseCallbackWrapper> _purchaseCallbacks;
};

}  // namespace ZazaVediv::Framework
