/*
 * Looks up products by our id or the shop's, and always gives an object back. Each lookup searches
 * a fresh list from Products(); when nothing matches, an error is logged and a placeholder with
 * the wanted id is returned.
 */
#include "Framework/Services/StoreSystem/IStoreService.h"

#include <algorithm>
#include <optional>

#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {
namespace {

std::optional<StoreProduct> Find(const std::vector<StoreProduct>& products, std::string StoreProductDefinition::*id,
                                 const std::string& wanted) {
    // The result is a copy, because the list passed in is a temporary that is gone once the
    // caller's expression ends.
    const auto found = std::ranges::find_if(
        products, [&](const StoreProduct& each) { return each.StoreProductDefinition.*id == wanted; });
    return found == products.end() ? std::nullopt : std::optional(*found);
}

StoreProduct OrEmpty(const std::optional<StoreProduct>& found, const std::string& productId) {
    if (found) return *found;
    Logger::Of<IStoreService>().Error("Adapter has not been initialized, returning empty product object");
    // Also reached when the store is open but does not know the id.
    return {.StoreProductDefinition = {productId, StoreProductType::Consumable, productId}};
}

}  // namespace

StoreProduct IStoreService::GetProductWithId(const std::string& productId) const {
    return OrEmpty(Find(Products(), &StoreProductDefinition::ProductId, productId), productId);
}

StoreProduct IStoreService::GetProductWithStoreSpecificId(const std::string& productId) const {
    return OrEmpty(Find(Products(), &StoreProductDefinition::StoreProductId, productId), productId);
}

StoreProduct IStoreService::GetProduct(const std::string& productId) const {
    const auto found = Find(Products(), &StoreProductDefinition::ProductId, productId);
    // Our id wins if the same text is also another product's shop id. The first search is silent,
    // so a miss in both logs one error.
    return found ? *found : GetProductWithStoreSpecificId(productId);
}

}  // namespace ZazaVediv::Framework
