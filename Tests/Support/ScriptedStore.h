#pragma once

#include <utility>

#include "Framework/Core/AbstractService.h"
#include "Framework/Services/StoreSystem/IStore.h"

// A store that sells one diamond pack and the starter pack, and leaves the answer to every purchase to the test.
class ScriptedStore : public ZazaVediv::Framework::AbstractService, public ZazaVediv::Framework::IStore {
  public:
    const std::optional<Products>& GetProducts() const override { return _products; }
    void FetchProducts(std::function<void(bool)> callback) override { callback(true); }
    void PurchaseProductWithID(const std::string& id, ConfirmCallback confirm, FailureCallback failure,
                               std::function<void()> deferred) override {
        _id = id;
        Fail = std::move(failure);
        Defer = std::move(deferred);
        _confirm = std::move(confirm);
    }
    void RestorePurchases(std::function<void(bool)>) override {}

    // What came of the last purchase.
    void Complete() {
        const ZazaVediv::Framework::Product product = *GetProductWithID(_id);
        _confirm(product);
        OnPurchaseProduct.Raise(product);
    }
    FailureCallback Fail;
    std::function<void()> Defer;

  private:
    std::optional<Products> _products = Products{
        {.id = "small_diamond_pack", .localPrice = "4,49", .currencyText = "EUR"},
        {.id = "plonko_starterpack", .localPrice = "8,99", .currencyText = "EUR"},
    };
    std::string _id;
    ConfirmCallback _confirm;
};
