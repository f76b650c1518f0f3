/*
 * Builds units from a single table entry, which is loaded once and copied for each unit.
 */
#include "Game/Player/UnitFactory.h"

#include "Game/Content/DataTable.h"

namespace ZazaVediv::Plonko {

UnitData UnitFactory::CreateBaseUnit(UnitType row) { return CreateUnit(row, 1); }

UnitData UnitFactory::CreateUnit(UnitType row, int powerLevel) {
    static const auto baseUnit = LoadTable<UnitData>("Data/unit");
    UnitData unit = baseUnit;
    unit.type = row;
    unit.powerLevel = powerLevel;
    unit.id = std::to_string(powerLevel);
    // The table holds the damage of level 1: with 10 damage and a gain of 3, level 4 has 10 + 3 *
    // 3 = 19.
    unit.damage += unit.damageGainPerLevel * (powerLevel - 1);
    return unit;
}

}  // namespace ZazaVediv::Plonko
