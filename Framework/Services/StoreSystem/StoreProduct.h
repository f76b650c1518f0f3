#pragma once

#include <string>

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
    OFACBlocked
};

}  // namespace ZazaVediv::Framework
