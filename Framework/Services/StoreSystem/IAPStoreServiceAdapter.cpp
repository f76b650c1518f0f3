/*
 * Turns the store service's events into answers to the callbacks that the game handed over. Start
 * subscribes to the events and then opens the store with the configured products; the opening
 * fills the product list and answers whoever waits for a fetch. A purchase or restore first queues
 * its callbacks and then asks the store, and the event that comes back takes them off the queue.
 * Purchases are matched by product id, restores by their order alone. A completed purchase passes
 * the game's confirmation, then the report of revenue, then the public event.
 */
#include "Framework/Services/StoreSystem/IAPStoreServiceAdapter.h"

#include <algorithm>
#include <utility>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Guard.h"

namespace ZazaVediv::Framework {

void IAPStoreServiceAdapter::Start() {
    IStoreService& store = *_storeService;
    store.OnInitialized.Subscribe(this, [this] { OnStoreInitialized(); }).Keep();
    store.OnInitializeFailed
        .Subscribe(this,
                   [this](StoreInitializationFailureReason reason) {
                       Log().Debug("Store Service initialization failed with reason: {0}", Engine::EnumName(reason));
                       EndFetch(false);
                   })
        .Keep();
    store.OnPurchaseComplete.Subscribe(this, [this](const auto& product) { OnPurchaseComplete(product); }).Keep();
    store.OnPurchaseFailed.Subscribe(this, [this](const std::string& id, auto reason) { OnPurchaseFailed(id, reason); })
        .Keep();
    store.OnPurchaseDeferred
        .Subscribe(this,
                   [this](const StoreProduct& product) {
                       Log().Debug("Deferred purchase for {0}", product.Id());
                       TakeCallbacks(product.Id()).OnDeferred();
                   })
        .Keep();
    store.OnRestoreProcessInitialized
        .Subscribe(this,
                   [this](bool success) {
                       Log().Debug("Restore initialization result is {0}", success);
                       // A result that nobody here asked for finds the list empty, and front()
                       // must not be called on an empty vector.
                       if (_restoreCallbacks.empty()) return;
                       // Moved out and erased before the call, so that the callback sees this
                       // restore as ended and can start another without disturbing the list.
                       const auto callback = std::move(_restoreCallbacks.front());
                       _restoreCallbacks.erase(_restoreCallbacks.begin());
                       callback(success);
                   })
        .Keep();
    // Comes after all the subscriptions, so that a store which answers inside the call is heard.
    Initialize();
}

const Product* IAPStoreServiceAdapter::FindConfigured(std::string_view id) const {
    const auto found = std::ranges::find(_configured, id, &Product::id);
    return found == _configured.end() ? nullptr : &*found;
}

// Products

void IAPStoreServiceAdapter::Initialize() {
    // Whoever asks during a fetch shares its result, since EndFetch answers all that wait. After a
    // failure the flag is down and the store still closed, so the next call tries again.
    if (_isFetchingProducts || _storeService->Initialized()) return;
    // Set before the store is asked. If the answer came inside that call, a flag set afterwards
    // would stay up and block every later try.
    _isFetchingProducts = true;
    std::vector<StoreProductDefinition> definitions;
    for (const Product& product : _configured) {
        const auto type = product.isConsumable ? StoreProductType::Consumable : StoreProductType::NonConsumable;
        // Our id serves as the id in the platform's shop too: a consumable "coins" becomes
        // {"coins", Consumable, "coins"}.
        definitions.push_back({product.id, type, product.id});
    }
    _storeService->Initialize(definitions);
}

void IAPStoreServiceAdapter::OnStoreInitialized() {
    // From here DidFetchProducts() is true, so the callbacks that EndFetch calls below can already
    // read the list.
    _products.emplace();
    for (const StoreProduct& sold : _storeService->Products()) {
        Product& product = _products->emplace_back(*FindConfigured(sold.Id()));
        // These three fields come from the shop. The rest of the copy stays as configured,
        // including the type by which GetProductWithType searches and the default price.
        product.priceText = sold.LocalizedPriceString;
        product.currencyText = sold.IsoCurrencyCode;
        product.localPrice = sold.LocalizedPrice.ToText();
    }
    EndFetch(true);
}

void IAPStoreServiceAdapter::EndFetch(bool success) {
    _isFetchingProducts = false;
    // The list is emptied before the first call, so a callback that fetches again joins a new list
    // and does not change the one being walked. As the flag is already down, such a call after a
    // failure starts a new attempt.
    for (const auto& callback : std::exchange(_fetchCallbacks, {})) {
        // One callback that throws a standard exception must not keep the others from their
        // answer.
        try {
            callback(success);
        } catch (const std::exception& exception) {
            Log().Error("Fetch callback throws an exception: {0}", exception.what(), exception);
        }
    }
}

void IAPStoreServiceAdapter::FetchProducts(Engine::Callback<void(bool)> callback) {
    if (DidFetchProducts()) return callback(true);
    // Queued before Initialize, which may bring the answer before it returns.
    _fetchCallbacks.push_back(std::move(callback));
    Initialize();
}

// Purchases

void IAPStoreServiceAdapter::PurchaseProductWithID(const std::string& productID, ConfirmCallback confirm,
                                                   FailureCallback failure, Engine::Callback<void()> deferred) {
    // Both checks come before anything is queued, so a refused purchase is answered at once and
    // leaves no entry that would keep IsPurchasingProduct() true.
    if (!_storeService->Initialized()) {
        Log().Warn("Store Service purchase failed due to Service not initialized.");
        return failure(StoreError::PRODUCTS_NOT_FETCHED);
    }
    if (!FindConfigured(productID)) {
        Log().Warn("Store Service purchase failed due to product not found with id {0}.", productID);
        return failure(StoreError::PRODUCT_NOT_AVAILABLE);
    }
    Log().Debug("Store Service purchase item starting with product id {0}", productID);
    // Must be in the list before the store is asked, because the purchase can end inside the call
    // and its handler looks for this entry.
    _purchaseCallbacks.push_back({productID, std::move(confirm), std::move(failure), std::move(deferred)});
    _storeService->Purchase(productID);
}

void IAPStoreServiceAdapter::PurchaseProductWithType(int productType, ConfirmCallback confirm, FailureCallback failure,
                                                     Engine::Callback<void()> deferred) {
    // Searches the configured products, which are there before any fetch. Of the types 1, 2, 2 a
    // wish for 2 takes the second product. Whether the store is open is checked by
    // PurchaseProductWithID.
    const auto found = std::ranges::find(_configured, productType, &Product::type);
    if (found == _configured.end()) {
        Log().Warn("Store Service purchase failed due to product not found with type {0}.", productType);
        return failure(StoreError::PRODUCT_NOT_AVAILABLE);
    }
    PurchaseProductWithID(found->id, std::move(confirm), std::move(failure), std::move(deferred));
}

IAPStoreServiceAdapter::PurchaseCallbackWrapper IAPStoreServiceAdapter::TakeCallbacks(const std::string& productId) {
    const auto found = std::ranges::find(_purchaseCallbacks, productId, &PurchaseCallbackWrapper::productId);
    // A purchase that nobody here asked for has no entry. The wrapper then holds no callbacks,
    // which is why OnPurchaseComplete tests OnConfirm first.
    if (found == _purchaseCallbacks.end()) return {};
    // Moved out first, since erase destroys the entry. With "a", "b", "a" waiting, an outcome for
    // "a" leaves "b", "a".
    PurchaseCallbackWrapper callbacks = std::move(*found);
    _purchaseCallbacks.erase(found);
    return callbacks;
}

void IAPStoreServiceAdapter::OnPurchaseComplete(const StoreProduct& sold) {
    Log().Debug("Purchase successful for {0}", sold.Id());
    const Product* product = FindConfigured(sold.Id());
    if (!product) return Log().Error("Purchase product could not found for product id {0}", sold.Id());
    const auto callbacks = TakeCallbacks(sold.Id());
    // A refusal is logged and stops neither the report of revenue nor the event below.
    if (callbacks.OnConfirm && !callbacks.OnConfirm(*product)) {
        Log().Error("Purchase not approved by the game logic: {0}.", sold.Id());
    }
    // A restored purchase was paid for earlier, so reporting it again would count the same income
    // twice. The amount is the configured default price, not the local one.
    if (!sold.IsRestored) {
        Engine::Guarded("report of revenue", [&] { _attribution->SendRevenueEvent(product->defaultPriceDecimal); });
    }
    OnPurchaseProduct.Raise(*product);
}

// Narrows the store's reasons to those the game tells apart. Reasons without a case, such as
// PaymentDeclined or SignatureInvalid, become STORE_ERROR.
static StoreError ErrorOf(StorePurchaseFailureReason reason) {
    switch (reason) {
        using enum StorePurchaseFailureReason;
        case UserCancelled: return StoreError::PURCHASE_CANCELLED;
        case DuplicateTransaction: return StoreError::ALREADY_OWNED;
        case ExistingPurchasePending: return StoreError::PURCHASE_PENDING;
        case NoInternetConnection:
        case OFACTimeOut:
        case OFACError: return StoreError::NO_ANSWER;
        default: return StoreError::STORE_ERROR;
    }
}

void IAPStoreServiceAdapter::OnPurchaseFailed(const std::string& productId, StorePurchaseFailureReason reason) {
    Log().Debug("Purchase failed for {0} with reason {1}", productId, Engine::EnumName(reason));
    TakeCallbacks(productId).OnFailure(ErrorOf(reason));
}

void IAPStoreServiceAdapter::RestorePurchases(Engine::Callback<void(bool)> callback) {
    if (!_storeService->Initialized()) {
        Log().Warn("Store Service restore failed due to Service not initialized.");
        return callback(false);
    }
    Log().Debug("Store Service restore process");
    // Results carry no id, so each one is given to the oldest waiting callback. Every request to
    // the store therefore needs exactly one entry here, made before the call.
    _restoreCallbacks.push_back(std::move(callback));
    _storeService->RestorePurchases();
}

}  // namespace ZazaVediv::Framework
