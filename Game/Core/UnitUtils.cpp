/*
 * Answers questions about the army by searching the commander's units at each call. The row
 * queries compare each unit's type and keep no index.
 */
#include "Game/Core/UnitUtils.h"

#include <algorithm>

#include "Engine/Core/Error.h"
#include "Game/Core/PlayerUtils.h"

namespace ZazaVediv::Plonko::UnitUtils {
namespace {

const std::vector<UnitData>& Army() { return PlayerUtils::GetGame().player.commander.units; }

}  // namespace

// Gives copies: changing them leaves the army as it is. A row without units gives an empty list.
std::vector<UnitData> GetUnits(UnitType row) {
    std::vector<UnitData> units;
    std::ranges::copy_if(Army(), std::back_inserter(units), [row](const UnitData& unit) { return unit.type == row; });
    return units;
}

int GetUnitCount() { return static_cast<int>(Army().size()); }

int GetUnitLevel(UnitType row) {
    const auto first = std::ranges::find(Army(), row, &UnitData::type);
    if (first == Army().end()) throw Engine::InvalidOperation("the row has no units");
    // The first unit speaks for the whole row.
    return first->powerLevel;
}

}  // namespace ZazaVediv::Plonko::UnitUtils
