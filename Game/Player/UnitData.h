#pragma once

#include <string>

#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

// The two rows of the army.
enum class UnitType { Frontline, Backside };

// One ball of the army.
struct UnitData {
    std::string id;  // the power level
    float speed = 0;
    UnitType type = UnitType::Frontline;
    int damage = 0;
    int damageGainPerLevel = 0;
    int powerLevel = 0;
    std::string prefab;

    friend bool operator==(const UnitData& a, const UnitData& b) { return a.id == b.id; }

    FIELDS(UnitData, id, speed, type, damage, damageGainPerLevel, powerLevel, prefab)
};

}  // namespace ZazaVediv::Plonko
