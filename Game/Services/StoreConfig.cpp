/*
 * Lists the products with their default prices, each built by one lambda that derives the float
 * and its text from the exact Decimal, so that the three agree.
 */
#include "Game/Services/StoreConfig.h"

#include "Engine/Core/Text.h"

namespace ZazaVediv::Plonko {

using Engine::Decimal;
using Framework::Product;

std::vector<Product> StoreConfig::DefaultProducts() const {
    const auto product = [](const char* id, int type, Decimal price, const char* localPrice, int reward,
                            bool isConsumable) {
        const auto rounded = static_cast<float>(price.ToDouble());
        return Product{type, id, reward, localPrice, rounded, price, Engine::Text::Of(rounded), "USD", isConsumable};
    };
    // StoreManager and the store table go by these ids. Only the diamond packs are consumable and
    // can be bought again.
    return {product("small_diamond_pack", 1, {499, 2}, "499", 0, true),
            product("medium_diamond_pack", 1, {999, 2}, "999", 0, true),
            product("large_diamond_pack", 1, {4999, 2}, "4999", 0, true),
            product("plonko_starterpack", 2, {799, 2}, "500", 500, false),
            product("plonko_removeads", 3, {799, 2}, "50", 0, false),
            product("plonko_skiprv", 4, {799, 2}, "50", 0, false)};
}

}  // namespace ZazaVediv::Plonko
