#pragma once

#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Framework {
struct Product;
enum class StoreError;
}  // namespace ZazaVediv::Framework

namespace ZazaVediv::Plonko {

struct StoreItem;

// The outline of a store within the battle. It has no goods yet, so nothing can be bought in it.
class StoreSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {}

    void BuyItemChest(const Entity&) {}
    void BuyCoinPack(const Entity&) {}
    void BuyGemPack(const Entity&) {}
    void BuyItem(const StoreItem&) {}
    void OnItemPurchaseFailure(Framework::StoreError) {}
    bool OnItemPurchaseSuccess(const Framework::Product&) { return true; }
    void ShowNotEnoughGems(int /*requiredAmount*/) {}
};

}  // namespace ZazaVediv::Plonko
