/*
 * Reads and changes the army in the player's record, where both rows share one list and are told
 * apart by each unit's type. Room for extra units is found by comparing experience with the summed
 * steps of the barracks. AddNewUnit saves the record but doesn't check for room; ReplaceUnits
 * doesn't save.
 */
#include "Game/Player/UnitUtils.h"

#include <algorithm>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Game/Core/CalcUtils.h"
#include "Game/Player/HeroUnitUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Player/UnitFactory.h"

namespace ZazaVediv::Plonko::UnitUtils {
namespace {

CommanderData& Commander() { return PlayerUtils::GetGame().player.commander; }
std::vector<UnitData>& Army() { return Commander().units; }

int FirstUnits() { return Commander().initialFrontlineSize + Commander().initialBacksideSize; }

}  // namespace

std::vector<UnitData> GetUnits(UnitType row) {
    std::vector<UnitData> units;
    std::ranges::copy_if(Army(), std::back_inserter(units), [row](const UnitData& unit) { return unit.type == row; });
    return units;
}

int GetUnitCount() { return static_cast<int>(Army().size()); }

int GetUnitLevel(UnitType row) {
    const auto first = std::ranges::find(Army(), row, &UnitData::type);
    if (first == Army().end()) throw Engine::InvalidOperation("the row has no units");
    return first->powerLevel;
}

// A text that is no number counts as level 0.
int GetPowerLevel(std::string_view unitId) { return static_cast<int>(Engine::Text::ToInteger(unitId).value_or(0)); }

UnitData AddNewUnit(UnitType row) {
    // The level comes from a unit already in the row, so an empty row throws here and the army
    // stays unchanged.
    const UnitData unit = UnitFactory::CreateUnit(row, GetUnitLevel(row));
    Army().push_back(unit);
    Engine::Log::Plain("A new unit is added to: {0}", Engine::EnumName(row));
    PlayerUtils::Save();
    return unit;
}

void ReplaceUnits(UnitType row, const std::vector<UnitData>& newUnits) {
    std::erase_if(Army(), [row](const UnitData& unit) { return unit.type == row; });
    Army().insert(Army().end(), newUnits.begin(), newUnits.end());
}

bool IsUnitSlotAvailable() {
    const int extraUnits = GetUnitCount() - FirstUnits();
    if (extraUnits >= Commander().barracks.maxUnits - 1) return false;
    // The experience must exceed the threshold; meeting it exactly opens nothing.
    return GetUnlockXP(extraUnits + 1) < PlayerUtils::GetTotalXP();
}

// An even count gives the frontline, an odd one the backside, so each added unit passes the turn
// on.
UnitType GetAvailableSlot() { return GetUnitCount() % 2 == 0 ? UnitType::Frontline : UnitType::Backside; }

int64_t GetUnlockXP(int extraUnits) {
    const BarracksData& barracks = Commander().barracks;
    Engine::Log::Plain("[GETUNLOCKXP]: XP Base: {0}; Modifiers: {1}", barracks.unlockXPBase,
                       barracks.unlockXPModifiers.size());
    int64_t experience = 0;
    for (int i = 1; i <= extraUnits; ++i) {
        // Each place has its own step and the steps add up: if they are 100 and 200, two places
        // need 300. No extra units need 0.
        experience += CalcUtils::CalculateExperience(barracks.unlockXPBase, barracks.unlockXPModifiers, i);
    }
    return experience;
}

int GetMaxArmySize(int64_t experience) {
    // With those same steps, 250 experience passes 0 and 100 but not 300, which makes one extra
    // unit.
    int extraUnits = -1;
    while (extraUnits < Commander().barracks.maxUnits - 1 && GetUnlockXP(extraUnits + 1) < experience) ++extraUnits;
    return FirstUnits() + extraUnits;
}

bool CanUpgradeHeroes() {
    // A hero that only a ticket could pay for doesn't count.
    return std::ranges::any_of(HeroUnitUtils::GetHeroUnits(), [](const auto& hero) {
        return HeroUnitUtils::CanUpgradeHeroUnit(*hero) == UpgradeInfo::AVAILABLE;
    });
}

}  // namespace ZazaVediv::Plonko::UnitUtils
