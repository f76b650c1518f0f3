#include "Framework/Services/StoreSystem/PlatformStoreAdapter.h"

#include <algorithm>
#include <optional>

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

const Logger& Log() { return Logger::Of<PlatformStoreAdapter>(); }

// The platform's reasons, which have the same names here, and others that it may come to know one day.

StoreInitializationFailureReason Converted(Engine::ShopFailure reason) {
    const bool isKnown = reason >= Engine::ShopFailure{} && reason <= Engine::ShopFailure::AppNotKnown;
    return isKnown ? static_cast<StoreInitializationFailureReason>(reason) : StoreInitializationFailureReason::Unknown;
}

StorePurchaseFailureReason Converted(Engine::PurchaseFailure reason) {
    const bool isKnown = reason >= Engine::PurchaseFailure{} && reason <= Engine::PurchaseFailure::Unknown;
    return isKnown ? static_cast<StorePurchaseFailureReason>(static_cast<int>(reason) + 1)
                   : StorePurchaseFailureReason::Unknown;
}

StoreProduct Converted(const ShopProduct& product) {
    const auto type = static_cast<StoreProductType>(product.offer.type);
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
    Shop& shop = Shop::Device();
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
                       OnInitializeFailed.Raise(Converted(reason));
                   })
        .Keep();
    shop.OnPurchase
        .Subscribe(this, [this](const ShopProduct& product) { OnPurchaseComplete.Raise(Converted(product)); })
        .Keep();
    shop.OnPurchaseFailed
        .Subscribe(this,
                   [this](const ShopProduct& product, Engine::PurchaseFailure reason) {
                       if (reason != Engine::PurchaseFailure::UserCancelled) {
                           Log().Error("Purchase for product {0} has failed, reason: {1}", product.offer.id,
                                       EnumName(reason));
                       }
                       OnPurchaseFailed.Raise(product.offer.id, Converted(reason));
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

bool PlatformStoreAdapter::Initialized() const { return Shop::Device().IsOpen(); }

std::vector<StoreProduct> PlatformStoreAdapter::Products() const {
    std::vector<StoreProduct> products;
    for (const ShopProduct& product : Shop::Device().Products()) products.push_back(Converted(product));
    return products;
}

StoreSubscriptionInfo PlatformStoreAdapter::GetSubscriptionInfo(const std::string& productId) const {
    StoreSubscriptionInfo info{.ProductId = productId};
    const auto isSubscribed = Shop::Device().IsSubscribed(productId);
    if (isSubscribed) info.IsSubscribed = *isSubscribed ? SubscriptionInfoState::True : SubscriptionInfoState::False;
    else Log().Error("Adapter has not been initialized, returning empty subscription info object");
    return info;
}

void PlatformStoreAdapter::Initialize(const std::vector<StoreProductDefinition>& definitions) {
    if (Initialized()) return;
    std::vector<Engine::ShopOffer> offers;
    for (const StoreProductDefinition& each : definitions) {
        offers.push_back(
            {each.ProductId, each.StoreProductId, static_cast<Engine::ShopProductType>(each.StoreProductType)});
    }
    auto& platform = ServiceUtils::LoadDependency<IGamingPlatformService, GamingPlatformService>();
    platform.Initialize([offers](GamingPlatformServiceState state) {
        Log().Debug("GamingPlatformService initialization result: {0}", EnumName(state));
        Shop::Device().Open(offers);  // in either case
    });
}

void PlatformStoreAdapter::Purchase(const std::string& productId) { Shop::Device().Buy(productId); }

void PlatformStoreAdapter::CompletePurchase(const std::string& productId) { Shop::Device().Confirm(productId); }

void PlatformStoreAdapter::RestorePurchases() {
    Shop::Device().Restore([this](bool success) {
        Log().Debug("Restore Transaction result: {0}", success);
        OnRestoreProcessInitialized.Raise(success);
    });
}

Engine::OrderedMap<std::string> PlatformStoreAdapter::GetReceiptDictionary(const StoreProduct& product) {
    const auto receipt = ParseReceiptObject(product.Receipt);
    if (!receipt) return {};
    return {{"receipt", receipt->androidReceipt.jsonObject.purchaseToken},
            {"signature", receipt->androidReceipt.Signature}};
}

}  // namespace ZazaVediv::Framework
