#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Fields.h"
#include "Game/Player/Currency.h"

namespace ZazaVediv::Plonko {

enum class PackType { UnitPack, GoldPack, DiamondPack, StarterPack, RemoveAds, SkipRV };

// One pack of the store.
struct StoreItem {
    std::string id;
    std::string amount;    // shown
    std::string contents;  // shown
    std::string iconPath;
    int price = 0;
    Currency priceCurrency = Currency::Soft;
    std::string priceText;
    int diamonds = 0;  // that it brings
    int gold = 0;
    int packID = 0;
    PackType type = PackType::UnitPack;
    bool isIAP = false;  // for money

    FIELDS(StoreItem, id, amount, contents, iconPath, price, priceCurrency, priceText, diamonds, gold, packID, type,
           isIAP)
};

namespace StoreFactory {
std::vector<StoreItem> LoadAll();
// The pack of that id among those loaded at the start; nullptr when there is none.
const StoreItem* Find(std::string_view id);
}  // namespace StoreFactory

}  // namespace ZazaVediv::Plonko
