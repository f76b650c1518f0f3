#pragma once

#include <optional>
#include <string>

#include "Engine/Shop/ShopReceipt.h"

namespace ZazaVediv::Framework {

// The receipt of a purchase, taken apart. What cannot be read of it is empty.
struct ReceiptObject : Engine::ShopReceipt {
    struct {
        Engine::PurchaseRecord jsonObject;
        std::string Signature;
    } androidReceipt;
};

// Nothing for what is no record. One without a "Payload" is the payload itself.
std::optional<ReceiptObject> ParseReceiptObject(const std::string& storeReceiptData);

}  // namespace ZazaVediv::Framework
