/*
 * Tells whether a building or a row of units can be upgraded, and what a row costs. The checks run
 * in a fixed order: highest tier where there is one to test, then the commander's level, then the
 * price. The first obstacle is the one reported. Nothing is paid or raised here; callers act on
 * the answer.
 */
#include "Game/Core/Upgrades.h"

#include "Engine/Core/Numbers.h"
#include "Game/Core/CalcUtils.h"
#include "Game/Core/PlayerUtils.h"
#include "Game/Core/TutorialController.h"
#include "Game/Core/UnitUtils.h"

namespace ZazaVediv::Plonko::PlayerUtils {
namespace {

const CommanderData& Commander() { return GetGame().player.commander; }

template <class... Tickets>
UpgradeInfo Payable(int price, Tickets... tickets) {
    // Gold comes first, so a ticket only counts when the price can't be paid. Without ticket names
    // the fold below is false.
    if (HasEnoughCurrency(price, Currency::Soft)) return UpgradeInfo::AVAILABLE;
    return (TutorialController::HasTicket(tickets) || ...) ? UpgradeInfo::TICKET_PASS
                                                           : UpgradeInfo::INSUFFICENT_CURRENCY;
}

}  // namespace

int GetWallLevel() { return Commander().wall.currentTier; }
int GetForgeLevel() { return Commander().forge.currentTier; }
int GetBarracksLevel() { return Commander().barracks.currentTier; }
int GetMagicWellLevel() { return Commander().magicWell.currentTier; }

UpgradeInfo CanUpgradeWall() {
    const WallData& wall = Commander().wall;
    if (wall.currentTier == wall.maxLevel) return UpgradeInfo::MAX_LEVEL;
    // The wall can't outgrow the commander: at commander level 5, tier 4 may rise to 5, but tier 5
    // has to wait.
    if (wall.currentTier >= Commander().level) return UpgradeInfo::INSUFFICENT_LEVEL;
    return Payable(wall.price, "wall");
}

UpgradeInfo CanUpgradeForge() {
    const ForgeData& forge = Commander().forge;
    if (forge.currentTier == forge.maxLevel) return UpgradeInfo::MAX_LEVEL;
    if (forge.currentTier >= Commander().level) return UpgradeInfo::INSUFFICENT_LEVEL;
    return Payable(forge.price);
}

UpgradeInfo CanUpgradeUnits(UnitType row) {
    const BarracksData& barracks = Commander().barracks;
    // With a levelDiff of 2 and commander level 5, units of level 6 may rise to 7 and then stop.
    // GetUnitLevel throws for a row without units.
    if (UnitUtils::GetUnitLevel(row) >= barracks.levelDiff + Commander().level) return UpgradeInfo::INSUFFICENT_LEVEL;
    return Payable(GetUnitsUpgradeCost(row), "first_unit_upgrade", "second_unit_upgrade");
}

int GetUnitsUpgradeCost(UnitType row) {
    const BarracksData& barracks = Commander().barracks;
    const int one =
        CalcUtils::Calculate(barracks.upgradeCostBase, barracks.upgradeCostModifiers, UnitUtils::GetUnitLevel(row));
    // Multiplied as double, so that a high price times many units can't overflow an int.
    const auto all = static_cast<double>(one) * static_cast<double>(UnitUtils::GetUnits(row).size());
    return Engine::RoundTo<int>(all);
}

UpgradeInfo CanUpgradeMagicWell() {
    const MagicWellData& well = Commander().magicWell;
    // Each tier needs one more commander level. With an unlock level of 3, tier 0 can be upgraded
    // from level 3 on, tier 1 from level 4.
    if (well.currentTier + well.unlockOnCommanderLevel - 1 >= Commander().level) return UpgradeInfo::INSUFFICENT_LEVEL;
    return Payable(well.price);
}

}  // namespace ZazaVediv::Plonko::PlayerUtils
