#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Game/Core/CalcUtils.h"
#include "Game/DataBinding/Value.h"

namespace ZazaVediv::Plonko {

enum class HeroUnitType { Frontline, Backside };
enum class HeroType { Juggernaut, Kamikaze, Ninja, PoisonIvy, Hotshot, Stormcaller };

// One of the six heroes. Player record, battle and screens look at the same one; only its level is the player's.
struct HeroUnitData : DataBinding::SharedRecord {
    std::string id;
    std::string name;
    int initialDamage = 0;
    std::vector<Modifier> damageModifiers;
    std::optional<std::map<std::string, int>> damageOverrides;  // only kept, for the stored form
    int initialUpgradeCost = 0;
    std::vector<Modifier> upgradeCostModifiers;
    int level = 0;
    int unlockLevel = 0;  // the magic well's tier that brings the hero
    std::string prefab;
    std::string icon;
    std::string info;
    std::string infoImage;
    HeroUnitType heroUnitType = HeroUnitType::Frontline;
    HeroType heroType = HeroType::Juggernaut;

    int Damage() const { return CalcUtils::Calculate(initialDamage, damageModifiers, level + 1); }
    // What the next level adds.
    int DamageUpgrade() const { return CalcUtils::Calculate(initialDamage, damageModifiers, level + 2) - Damage(); }
    int UpgradeCost() const { return CalcUtils::Calculate(initialUpgradeCost, upgradeCostModifiers, level + 1); }

    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        using Self = HeroUnitData;
        ENGINE_FOR_EACH(ENGINE_FIELD, id, name, initialDamage, damageModifiers, damageOverrides, initialUpgradeCost,
                        upgradeCostModifiers, level, unlockLevel, prefab, icon, info, infoImage, heroUnitType, heroType)
        visit.ReadOnly("Damage", &HeroUnitData::Damage);
        visit.ReadOnly("DamageUpgrade", &HeroUnitData::DamageUpgrade);
        visit.ReadOnly("UpgradeCost", &HeroUnitData::UpgradeCost);
    }
};

}  // namespace ZazaVediv::Plonko
