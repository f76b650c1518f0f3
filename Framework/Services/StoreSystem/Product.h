#pragma once

#include <string>

#include "Engine/Core/Decimal.h"

namespace ZazaVediv::Framework {

// The game's view of something it sells for money.
struct Product {
    int type = 0;  // a kind that the game defines
    std::string id;
    int reward = 0;
    std::string localPrice;
    float defaultPrice = 0;
    Engine::Decimal defaultPriceDecimal;  // what reports of income go by
    std::string priceText;
    std::string currencyText;
    bool isConsumable = false;  // can be bought again and again
};

}  // namespace ZazaVediv::Framework
