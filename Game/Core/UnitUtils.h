#pragma once

#include <vector>

#include "Game/Core/UnitData.h"

// The balls of the army.
namespace ZazaVediv::Plonko::UnitUtils {

// The units of one row, in the order of the army.
std::vector<UnitData> GetUnits(UnitType row);
int GetUnitCount();
// All units of a row share one level. Throws for a row without units.
int GetUnitLevel(UnitType row);

}  // namespace ZazaVediv::Plonko::UnitUtils
