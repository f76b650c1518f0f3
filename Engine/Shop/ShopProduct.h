#pragma once

#include <string>

#include "Engine/Core/Decimal.h"

namespace Engine {

enum class ShopProductType { Consumable, NonConsumable, Subscription };

// What a program wants to sell. The shop may know it under an id of its own.
struct ShopOffer {
    std::string id;
    std::string shopId;
    ShopProductType type = ShopProductType::Consumable;
};

// The same as the shop has it on its shelves.
struct ShopProduct {
    ShopOffer offer;
    bool isAvailable = false;
    std::string picture;
    std::string title, description;  // in the player's language
    std::string priceText;           // "4.99 USD"
    std::string currency;            // "USD"
    Decimal price;
    std::string receipt;      // of the purchase that it is delivered for
    bool isRestored = false;  // it was paid for before
};

}  // namespace Engine
