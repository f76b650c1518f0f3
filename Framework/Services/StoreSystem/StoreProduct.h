#pragma once

#include <string>

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Decimal.h"

namespace ZazaVediv::Framework {

enum class StoreProductType { Consumable, NonConsumable, Subscription };

// A product as it is registered with the platform.
struct StoreProductDefinition {
    std::string ProductId;
    Framework::StoreProductType StoreProductType = Framework::StoreProductType::Consumable;
    std::string StoreProductId;  // by which the platform's shop knows it
};

// The same as the platform sells it, and when it is reported as bought, with what proves that.
struct StoreProduct {
    Framework::StoreProductDefinition StoreProductDefinition;
    bool AvailableToPurchase = false;
    std::string LocalizedPriceString;
    std::string LocalizedTitle;
    std::string LocalizedDescription;
    std::string IsoCurrencyCode;
    Engine::Decimal LocalizedPrice;
    std::string TransactionId;
    std::string Receipt;
    bool IsRestored = false;  // it was bought, and reported, before

    const std::string& Id() const { return StoreProductDefinition.ProductId; }
};

enum class SubscriptionInfoState { True, False, Unsupported };

// How it stands with a subscription. What the platform does not tell is Unsupported, or empty.
struct StoreSubscriptionInfo {
    SubscriptionInfoState IsSubscribed = SubscriptionInfoState::Unsupported;
    SubscriptionInfoState IsExpired = SubscriptionInfoState::Unsupported;
    SubscriptionInfoState IsCancelled = SubscriptionInfoState::Unsupported;
    SubscriptionInfoState IsFreeTrial = SubscriptionInfoState::Unsupported;
    SubscriptionInfoState IsAutoRenewing = SubscriptionInfoState::Unsupported;
    SubscriptionInfoState IsIntroductoryPricePeriod = SubscriptionInfoState::Unsupported;
    std::string ProductId;
    Engine::DateTime PurchaseDate, SubscriptionExpireDate, SubscriptionCancelDate;
    Engine::TimeSpan RemainedTime;
    std::string IntroductoryPrice;
    Engine::TimeSpan IntroductoryPricePeriod;
    int64_t IntroductoryPriceCycles = 0;
    Engine::TimeSpan FreeTrialPeriod, SubscriptionPeriod;
    std::string FreeTrialPeriodString;
    std::string SkuDetails;  // all that the shop says of the product
};

enum class StoreInitializationFailureReason {
    PurchasingUnavailable = 0,
    NoProductsAvailable = 1,
    AppNotKnown = 2,
    Unknown = 4
};

enum class StorePurchaseFailureReason {
    NoInternetConnection,
    // Those of the platform
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
    Unknown,
    // Ours
    AdapterNotInitialized,
    OFACTimeOut,
    OFACBlocked,
    OFACError  // nobody could tell whether the player may buy
};

}  // namespace ZazaVediv::Framework
