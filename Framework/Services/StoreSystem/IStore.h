#pragma once

#include <algorithm>
#include <functional>
#include <optional>
#include <string_view>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Framework/Core/IService.h"
#include "Framework/Services/StoreSystem/Product.h"

namespace ZazaVediv::Framework {

enum class StoreError {
    PRODUCTS_NOT_FETCHED,
    PRODUCT_NOT_AVAILABLE,
    PURCHASE_CANCELLED,
    ALREADY_OWNED,
    STORE_ERROR,
    OFAC_ERROR,
    PURCHASE_PENDING,  // the same product was bought, and is yet to be approved or given
    NO_ANSWER
};

// The store as the game sees it.
class IStore : public IService {
  public:
    // Tells whether the game approves of the purchase.
    using ConfirmCallback = std::function<bool(const Product&)>;
    using FailureCallback = Engine::Callback<void(StoreError)>;
    using Products = std::vector<Product>;

    // A purchase is complete, also one that nobody waits for any more.
    Engine::Event<const Product&> OnPurchaseProduct;

    // Nothing until they have been fetched.
    virtual const std::optional<Products>& GetProducts() const = 0;
    bool DidFetchProducts() const { return GetProducts().has_value(); }
    bool CanMakePurchase() const { return DidFetchProducts(); }
    virtual bool IsFetchingProducts() const { return false; }
    virtual bool IsPurchasingProduct() const { return false; }
    virtual bool IsRestoringPurchases() const { return false; }
    const Product* GetProductWithID(std::string_view id) const { return Find(&Product::id, id); }
    // The first of that kind.
    const Product* GetProductWithType(int type) const { return Find(&Product::type, type); }

    virtual void FetchProducts(Engine::Callback<void(bool success)> callback) = 0;
    // The same. Nothing is restored by it, so the second callback is never called.
    virtual void FetchStoreItem(Engine::Callback<void(bool success)> callback,
                                Engine::Callback<void(const std::string&)>) {
        FetchProducts(std::move(callback));
    }
    // One of the three is called, once. Deferred purchases wait for somebody's approval.
    virtual void PurchaseProductWithID(const std::string& productID, ConfirmCallback confirm, FailureCallback failure,
                                       Engine::Callback<void()> deferred) = 0;
    // The player leaves before the platform has been asked: nothing comes of the purchase then.
    virtual void WithdrawPurchase(const std::string& productID) = 0;
    // What is restored arrives as completed purchases, one by one.
    virtual void RestorePurchases(Engine::Callback<void(bool success)> callback) = 0;
    // The first product of that kind.
    virtual void PurchaseProductWithType(int productType, ConfirmCallback confirm, FailureCallback failure,
                                         Engine::Callback<void()> deferred) = 0;

  private:
    const Product* Find(auto member, const auto& value) const {
        if (!DidFetchProducts()) return nullptr;
        const auto found = std::ranges::find(*GetProducts(), value, member);
        return found == GetProducts()->end() ? nullptr : &*found;
    }
};

}  // namespace ZazaVediv::Framework
