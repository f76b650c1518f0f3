/*
 * Connects the platform's shop to the store service's interface. The constructor forwards the
 * shop's events as store events, with products and reasons translated by the tables below.
 * Initialize translates the definitions into offers, starts the gaming platform and then opens the
 * shop; purchases and restores go straight to the shop, and their outcomes return through the
 * events. The adapter keeps no state of its own: whether it is initialized and what it sells is
 * asked of the shop each time.
 */
#include "Framework/Services/StoreSystem/PlatformStoreAdapter.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "Engine/Core/EnumNames.h"
#include "Engine/Shop/Shop.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/ServiceUtils.h"
#include "Framework/Services/GamingServices/GamingPlatformService.h"
#include "Framework/Services/StoreSystem/ReceiptObject.h"

namespace ZazaVediv::Framework {

using Engine::EnumName;
using Engine::Shop;
using Engine::ShopProduct;

namespace {

// The platform's words, and the store's for the same.

using Engine::ShopProductType;
// Read in both directions: to the shop's types when offers are made, and back when products
// arrive. A value should therefore stand only once in its column, as the first match wins.
constexpr std::pair<ShopProductType, StoreProductType> kProductTypes[] = {
    {ShopProductType::Consumable, StoreProductType::Consumable},
    {ShopProductType::NonConsumable, StoreProductType::NonConsumable},
    {ShopProductType::Subscription, StoreProductType::Subscription},
};

using Engine::ShopFailure;
// A reason that is missing here reaches the listeners as Unknown, so a new one in the shop needs a
// row to be told apart.
constexpr std::pair<ShopFailure, StoreInitializationFailureReason> kOpeningFailures[] = {
    {ShopFailure::PurchasingUnavailable, StoreInitializationFailureReason::PurchasingUnavailable},
    {ShopFailure::NoProductsAvailable, StoreInitializationFailureReason::NoProductsAvailable},
    {ShopFailure::AppNotKnown, StoreInitializationFailureReason::AppNotKnown},
};

using Engine::PurchaseFailure;
constexpr std::pair<PurchaseFailure, StorePurchaseFailureReason> kPurchaseFailures[] = {
    {PurchaseFailure::PurchasingUnavailable, StorePurchaseFailureReason::PurchasingUnavailable},
    {PurchaseFailure::ExistingPurchasePending, StorePurchaseFailureReason::ExistingPurchasePending},
    {PurchaseFailure::ProductUnavailable, StorePurchaseFailureReason::ProductUnavailable},
    {PurchaseFailure::SignatureInvalid, StorePurchaseFailureReason::SignatureInvalid},
    {PurchaseFailure::UserCancelled, StorePurchaseFailureReason::UserCancelled},
    {PurchaseFailure::PaymentDeclined, StorePurchaseFailureReason::PaymentDeclined},
    {PurchaseFailure::DuplicateTransaction, StorePurchaseFailureReason::DuplicateTransaction},
};

// From one column to the other, either way. A value that the table lacks gives `otherwise`.
template <class To, class From, class Table>
To Converted(const Table& table, From value, To otherwise) {
    // The column is chosen by type, so the two types of a row must differ.
    // StoreProductType::Subscription with a ShopProductType wanted finds the third row of
    // kProductTypes and gives ShopProductType::Subscription.
    for (const auto& row : table) {
        if (std::get<From>(row) == value) return std::get<To>(row);
    }
    return otherwise;
}

StoreProduct Converted(const ShopProduct& product) {
    const auto type = Converted(kProductTypes, product.offer.type, StoreProductType::Consumable);
    // The order id is taken from the parsed receipt. If the text cannot be parsed, TransactionId
    // is empty, while Receipt still carries the text as it came.
    const auto receipt = ParseReceiptObject(product.receipt);
    return {.StoreProductDefinition = {product.offer.id, type, product.offer.shopId},
            .AvailableToPurchase = product.isAvailable,
            .LocalizedPriceString = product.priceText,
            .LocalizedTitle = product.title,
            .LocalizedDescription = product.description,
            .IsoCurrencyCode = product.currency,
            .LocalizedPrice = product.price,
            .TransactionId = receipt ? receipt->androidReceipt.jsonObject.orderId : "",
            .Receipt = product.receipt,
            .IsRestored = product.isRestored};
}

}  // namespace

PlatformStoreAdapter::PlatformStoreAdapter() {
    // Subscribing at construction comes before any Initialize through this object, so the result
    // of the opening cannot be missed.
    Shop& shop = Shop::Instance();
    shop.OnOpened
        .Subscribe(this,
                   [this] {
                       Log().Debug("Adapter has been initialized");
                       OnInitialized.Raise();
                   })
        .Keep();
    shop.OnOpeningFailed
        .Subscribe(this,
                   [this](Engine::ShopFailure reason) {
                       Log().Error("Adapter initialization has failed with reason: {0}", EnumName(reason));
                       OnInitializeFailed.Raise(
                           Converted(kOpeningFailures, reason, StoreInitializationFailureReason::Unknown));
                   })
        .Keep();
    shop.OnPurchase
        .Subscribe(this, [this](const ShopProduct& product) { OnPurchaseComplete.Raise(Converted(product)); })
        .Keep();
    shop.OnPurchaseFailed
        .Subscribe(this,
                   [this](const ShopProduct& product, Engine::PurchaseFailure reason) {
                       // Cancelling is the player's own choice and no error, so it is not logged.
                       // The event is raised all the same, since whoever started the purchase
                       // waits for its end.
                       if (reason != Engine::PurchaseFailure::UserCancelled) {
                           Log().Error("Purchase for product {0} has failed, reason: {1}", product.offer.id,
                                       EnumName(reason));
                       }
                       // Gives our id, not the shop's, because listeners match the failure with
                       // their request by it.
                       OnPurchaseFailed.Raise(
                           product.offer.id, Converted(kPurchaseFailures, reason, StorePurchaseFailureReason::Unknown));
                   })
        .Keep();
    shop.OnDeferred
        .Subscribe(this,
                   [this](const ShopProduct& product) {
                       Log().Debug("Purchase deferred: {0}", product.offer.id);
                       OnPurchaseDeferred.Raise(Converted(product));
                   })
        .Keep();
    shop.OnPromotionalPurchase
        .Subscribe(this, [this](const ShopProduct& product) { OnPromotionalPurchase.Raise(Converted(product)); })
        .Keep();
}

bool PlatformStoreAdapter::Initialized() const { return Shop::Instance().IsOpen(); }

std::vector<StoreProduct> PlatformStoreAdapter::Products() const {
    std::vector<StoreProduct> products;
    // Converts everything anew on each call, receipts included, so a caller that needs the list
    // repeatedly does well to keep it.
    for (const ShopProduct& product : Shop::Instance().Products()) products.push_back(Converted(product));
    return products;
}

StoreSubscriptionInfo PlatformStoreAdapter::GetSubscriptionInfo(const std::string& productId) const {
    StoreSubscriptionInfo info{.ProductId = productId};
    const auto isSubscribed = Shop::Instance().IsSubscribed(productId);
    // Three answers are possible: a known yes or no sets the state, and no value at all leaves it
    // at its default and logs the error.
    if (isSubscribed) info.IsSubscribed = *isSubscribed ? SubscriptionInfoState::True : SubscriptionInfoState::False;
    else Log().Error("Adapter has not been initialized, returning empty subscription info object");
    return info;
}

void PlatformStoreAdapter::Initialize(const std::vector<StoreProductDefinition>& definitions) {
    // Stops a call once the shop is open, but not one made while it is still opening. The caller
    // has to hold that back, as IAPStoreServiceAdapter does with its fetching flag.
    if (Initialized()) return;
    std::vector<Engine::ShopOffer> offers;
    for (const StoreProductDefinition& each : definitions) {
        // The shop's offer takes our id, the shop's id and the type, in an order that differs from
        // that of the definition.
        const auto type = Converted(kProductTypes, each.StoreProductType, ShopProductType::Consumable);
        offers.push_back({each.ProductId, each.StoreProductId, type});
    }
    auto& platform = ServiceUtils::LoadDependency<IGamingPlatformService, GamingPlatformService>();
    // The offers are captured by copy, because the answer may come after this method has returned
    // and its local list is gone.
    platform.Initialize([offers](GamingPlatformServiceState state) {
        Log().Debug("GamingPlatformService initialization result: {0}", EnumName(state));
        // The platform's state is only logged. Whether the store can be used is told by the shop's
        // own opening events.
        Shop::Instance().Open(offers);  // in either case
    });
}

// Returns nothing: the outcome arrives as a completed, failed or deferred purchase through the
// subscriptions made in the constructor.
void PlatformStoreAdapter::Purchase(const std::string& productId) { Shop::Instance().Buy(productId); }

// The handler of completed purchases above does not confirm them to the shop. That is left to the
// caller of this method, who should first have stored what the player bought; otherwise a crash in
// between could lose it.
void PlatformStoreAdapter::CompletePurchase(const std::string& productId) { Shop::Instance().Confirm(productId); }

void PlatformStoreAdapter::RestorePurchases() {
    // The result tells only how the request went. The restored products themselves come through
    // OnPurchase, marked by IsRestored.
    Shop::Instance().Restore([this](bool success) {
        Log().Debug("Restore Transaction result: {0}", success);
        OnRestoreProcessInitialized.Raise(success);
    });
}

Engine::OrderedMap<std::string> PlatformStoreAdapter::GetReceiptDictionary(const StoreProduct& product) {
    const auto receipt = ParseReceiptObject(product.Receipt);
    // A receipt that cannot be parsed gives an empty map, so callers must check for the keys
    // before they use them.
    if (!receipt) return {};
    // The entry "receipt" holds the purchase token, not the whole receipt text.
    return {{"receipt", receipt->androidReceipt.jsonObject.purchaseToken},
            {"signature", receipt->androidReceipt.Signature}};
}

}  // namespace ZazaVediv::Framework
