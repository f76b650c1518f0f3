#pragma once

#include <string>

#include "Engine/Core/Decimal.h"
#include "Engine/Core/Text.h"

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

    // Below 0 for the cheaper one, by the text of its price. A text that is no plain number counts as 0.
    int CompareTo(const Product& other) const {
        const auto price = [](const Product& product) { return Engine::Text::ToNumber(product.priceText).value_or(0); };
        return (price(*this) > price(other)) - (price(*this) < price(other));
    }
};

}  // namespace ZazaVediv::Framework
