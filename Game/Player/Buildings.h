#pragma once

#include <vector>

#include "Game/Core/Modifier.h"

// The commander's four buildings, as the tables give them and upgrades change them.
namespace ZazaVediv::Plonko {

// Raises the army's rows and makes room in them.
struct BarracksData {
    int currentTier = 0;
    int maxLevel = 0;
    int maxUnits = 0;
    int levelDiff = 0;  // how far a row may be ahead of the commander
    int unlockXPBase = 0;
    std::vector<Modifier> unlockXPModifiers;
    int upgradeCostBase = 0;
    std::vector<Modifier> upgradeCostModifiers;

    FIELDS(BarracksData, currentTier, maxLevel, maxUnits, levelDiff, unlockXPBase, unlockXPModifiers, upgradeCostBase,
           upgradeCostModifiers)
};

struct ForgeData {
    int currentTier = 0;
    int unitPower = 0;
    int unitPowerGainPerLevel = 0;
    int price = 0;
    int priceGainPerLevel = 0;
    int maxLevel = 0;

    FIELDS(ForgeData, currentTier, unitPower, unitPowerGainPerLevel, price, priceGainPerLevel, maxLevel)
};

// Its health is the commander's at the start of a stage.
struct WallData {
    int currentTier = 0;
    int health = 0;
    int healthPerLevel = 0;
    int price = 0;
    int priceGainPerLevel = 0;
    int maxLevel = 0;

    int HealthAfter(int upgrades) const { return health + healthPerLevel * upgrades; }

    FIELDS(WallData, currentTier, health, healthPerLevel, price, priceGainPerLevel, maxLevel)
};

// Brings heroes and caps their levels. Tier 0 is not built yet.
struct MagicWellData {
    int currentTier = 0;
    int price = 0;
    int priceGainPerLevel = 0;
    int unlockOnCommanderLevel = 0;
    int onboardLevelDiff = 0;
    int maxLevel = 0;

    FIELDS(MagicWellData, currentTier, price, priceGainPerLevel, unlockOnCommanderLevel, onboardLevelDiff, maxLevel)
};

// Takes a forge, wall or well from its table to a tier. The table's price is that of the first one.
template <class Building>
void SetTier(Building& building, int tier) {
    building.price += building.priceGainPerLevel * (tier - 1);
    building.currentTier = tier;
}

}  // namespace ZazaVediv::Plonko
