#pragma once

#include <string>

#include "Engine/Records/Fields.h"

namespace Engine {

// What proves a purchase, as shops write it: three records, each a text within the one before.
struct ShopReceipt {
    std::string Store;
    std::string TransactionId;
    std::string Payload;  // a SignedPurchase

    FIELDS(ShopReceipt, Store, TransactionId, Payload)
};
struct SignedPurchase {
    std::string json;  // a PurchaseRecord
    std::string signature;

    FIELDS(SignedPurchase, json, signature)
};
struct PurchaseRecord {
    std::string orderId;
    std::string purchaseToken;

    FIELDS(PurchaseRecord, orderId, purchaseToken)
};

}  // namespace Engine
