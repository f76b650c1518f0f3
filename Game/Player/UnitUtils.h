#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "Game/Player/UnitData.h"

// The balls of the army: first units from the beginning, and extra ones from chests, for which room opens with the
// commander's total experience.
namespace ZazaVediv::Plonko::UnitUtils {

// The units of one row, in the order of the army.
std::vector<UnitData> GetUnits(UnitType row);
int GetUnitCount();
// All units of a row share one level. Throws for a row without units.
int GetUnitLevel(UnitType row);
int GetPowerLevel(std::string_view unitId);

// A new unit of the row's level.
UnitData AddNewUnit(UnitType row);
// The row's units leave the army, the new ones stand at its end.
void ReplaceUnits(UnitType row, const std::vector<UnitData>& newUnits);

bool IsUnitSlotAvailable();
// The row that gets the next extra unit: they take turns.
UnitType GetAvailableSlot();
// The total experience that opens so many extra places.
int64_t GetUnlockXP(int extraUnits);
int GetMaxArmySize(int64_t experience);

// Whether any hero can be raised now.
bool CanUpgradeHeroes();

}  // namespace ZazaVediv::Plonko::UnitUtils
