#pragma once

#include <optional>
#include <string>

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Services/StoreSystem/Config.h"
#include "Framework/Services/StoreSystem/IStore.h"

namespace ZazaVediv::Framework {

// A store without a platform behind it. It sells the configured products and confirms every purchase at once or, when
// it is scripted, waits for Complete, Fail or Defer.
class MockStoreProvider : public AbstractService, public IStore {
  public:
    explicit MockStoreProvider(const Config& config) : _products(config.DefaultProducts()) {}

    const std::optional<Products>& GetProducts() const override { return _products; }
    void FetchProducts(Engine::Callback<void(bool success)> callback) override { callback(true); }
    // Never answers.
    void FetchStoreItem(Engine::Callback<void(bool)>, Engine::Callback<void(const std::string&)>) override {}
    void PurchaseProductWithID(const std::string& productID, ConfirmCallback confirm, FailureCallback failure,
                               Engine::Callback<void()> deferred) override;
    // The first product of that type. Only the caller hears of this purchase.
    void PurchaseProductWithType(int type, ConfirmCallback confirm, FailureCallback failure,
                                 Engine::Callback<void()> deferred) override;
    void WithdrawPurchase(const std::string& productID) override { withdrawn = productID; }
    // There is nothing to restore.
    void RestorePurchases(Engine::Callback<void(bool success)> callback) override { callback(true); }

    // Whether purchases wait for one of the three answers below. They are for the latest one.
    bool isScripted = false;
    void Complete();
    void Fail(StoreError error) { _purchase.failure(error); }
    void Defer() { _purchase.deferred(); }
    // The last purchase for which the player did not wait.
    std::string withdrawn;

  private:
    struct Purchase {
        const Product* product = nullptr;
        std::string wanted;   // its id or type, as it was asked for
        bool isTold = false;  // to everybody
        ConfirmCallback confirm;
        FailureCallback failure;
        Engine::Callback<void()> deferred;
    };
    void Begin(Purchase purchase);

    const std::optional<Products> _products;
    Purchase _purchase;
};

}  // namespace ZazaVediv::Framework
