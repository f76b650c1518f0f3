/*
 * Decides whether wall, forge, unit rows and magic well can be upgraded, and carries the upgrades
 * out. Each check looks at the level limits first and at the money last, so the answer names the
 * limit that matters even to a player who could pay. An upgrade then pays, reports, raises the
 * values, refreshes what is shown and saves. Tickets let a player with too little gold upgrade the
 * wall or a row of units.
 */
#include "Game/Player/PlayerUtilsUpgrades.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Game/Core/CalcUtils.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Player/PlayerUtilsValues.h"
#include "Game/Player/Tickets.h"
#include "Game/Player/UnitFactory.h"
#include "Game/Player/UnitUtils.h"

namespace ZazaVediv::Plonko::PlayerUtils {
namespace {

constexpr std::string_view kUnitTickets[] = {"first_unit_upgrade", "second_unit_upgrade"};

template <class... Names>
UpgradeInfo Payable(int price, Names... tickets) {
    // Gold goes before tickets: a player with both gets AVAILABLE.
    if (HasEnoughCurrency(price, Currency::Soft)) return UpgradeInfo::AVAILABLE;
    // Without names the fold is false, so forge and magic well never answer TICKET_PASS.
    return (Tickets::Has(tickets) || ...) ? UpgradeInfo::TICKET_PASS : UpgradeInfo::INSUFFICIENT_CURRENCY;
}

// Pays and raises the building by one tier. The report tells the price, also where a ticket made do with less.
template <class Building>
void Raise(Building& building, std::string_view item) {
    // With a ticket the balance may be lower than the price: price 500 and 300 gold takes 300.
    // SpendCurrency would refuse the full price and take nothing.
    SpendCurrency(std::min(building.price, GetCurrency(Currency::Soft)), Currency::Soft);
    AnalyticsUtils::SendEconSpendEvent("upgrade", item, building.currentTier + 1, Currency::Soft, building.price);
    // Tier and price change after payment and report, which both need the old price.
    ++building.currentTier;
    building.price += building.priceGainPerLevel;
}

// What the row costs. Tickets, which are used up, make do with the gold that there is.
int TakeTickets(int cost) {
    for (const std::string_view ticket : kUnitTickets) {
        if (!Tickets::Has(ticket)) continue;
        Engine::Log::Plain("has {0} ticket", Engine::Text::Replace(ticket, "_", " "));
        Tickets::Remove(ticket);
        // With cost 500 and 300 gold this gives 300. The loop goes on, so a player who holds both
        // tickets uses both.
        cost = std::min(cost, GetCurrency(Currency::Soft));
    }
    return cost;
}

}  // namespace

int GetWallLevel() { return Commander().wall.currentTier; }
int GetForgeLevel() { return Commander().forge.currentTier; }
int GetBarracksLevel() { return Commander().barracks.currentTier; }
int GetMagicWellLevel() { return Commander().magicWell.currentTier; }

UpgradeInfo CanUpgradeWall() {
    const WallData& wall = Commander().wall;
    if (wall.currentTier == wall.maxLevel) return UpgradeInfo::MAX_LEVEL;
    // The wall can't pass the commander: at level 4 a wall of tier 4 has to wait for level 5.
    if (wall.currentTier >= Commander().level) return UpgradeInfo::INSUFFICIENT_LEVEL;
    return Payable(wall.price, "wall");
}

bool UpgradeWall() {
    const UpgradeInfo answer = CanUpgradeWall();
    if (answer != UpgradeInfo::AVAILABLE && answer != UpgradeInfo::TICKET_PASS) return false;
    WallData& wall = Commander().wall;
    Raise(wall, "wall");
    // One upgrade on from the present health, whereas loading counts all upgrades from the table's
    // first value.
    wall.health = wall.HealthAfter(1);
    Tickets::Remove("wall");
    UpdateWallContext();
    // SpendCurrency has already saved, but before the tier rose; this write stores the new tier
    // and health.
    Save();
    return true;
}

UpgradeInfo CanUpgradeForge() {
    const ForgeData& forge = Commander().forge;
    if (forge.currentTier == forge.maxLevel) return UpgradeInfo::MAX_LEVEL;
    if (forge.currentTier >= Commander().level) return UpgradeInfo::INSUFFICIENT_LEVEL;
    return Payable(forge.price);
}

bool UpgradeForge() {
    if (CanUpgradeForge() != UpgradeInfo::AVAILABLE) return false;
    ForgeData& forge = Commander().forge;
    Raise(forge, "forge");
    forge.unitPower += forge.unitPowerGainPerLevel;
    UpdateForgeContext();
    // The forge's power has changed, so the units' values are refreshed along with its own.
    UpdateUnitsContext();
    Save();
    return true;
}

bool CanUpgradeBarracks() {
    return CanUpgradeUnits(UnitType::Frontline) == UpgradeInfo::AVAILABLE ||
           CanUpgradeUnits(UnitType::Backside) == UpgradeInfo::AVAILABLE;
}

UpgradeInfo CanUpgradeUnits(UnitType row) {
    const BarracksData& barracks = Commander().barracks;
    // Units may run ahead of the commander by levelDiff: with 2 and commander level 5, a row at 6
    // may rise and one at 7 may not.
    if (UnitUtils::GetUnitLevel(row) >= barracks.levelDiff + Commander().level) return UpgradeInfo::INSUFFICIENT_LEVEL;
    return Payable(GetUnitsUpgradeCost(row), kUnitTickets[0], kUnitTickets[1]);
}

int GetUnitsUpgradeCost(UnitType row) {
    const BarracksData& barracks = Commander().barracks;
    const int one =
        CalcUtils::Calculate(barracks.upgradeCostBase, barracks.upgradeCostModifiers, UnitUtils::GetUnitLevel(row));
    // Multiplied as doubles, so a large price times many units can't overflow an int before
    // rounding. At 120 each, 4 units cost 480.
    const auto all = static_cast<double>(one) * static_cast<double>(UnitUtils::GetUnits(row).size());
    return Engine::RoundTo<int>(all);
}

void UpgradeUnits(UnitType row) {
    // Taken before the units change, since the price follows their level. Nothing is checked here,
    // so the caller must have asked CanUpgradeUnits.
    const int price = GetUnitsUpgradeCost(row);
    AnalyticsUtils::SendEconSpendEvent("upgrade", row == UnitType::Frontline ? "front_units" : "back_units",
                                       UnitUtils::GetUnitLevel(row) + 1, Currency::Soft, price);
    auto units = UnitUtils::GetUnits(row);
    for (UnitData& unit : units) unit = UnitFactory::CreateUnit(row, unit.powerLevel + 1);
    // The new units stand in a local list until this puts them in the commander's row.
    UnitUtils::ReplaceUnits(row, units);
    SpendCurrency(TakeTickets(price), Currency::Soft);
    Save();
    UpdateBarracksContext();
    AnimateUnitBonusText(row);
}

UpgradeInfo CanUpgradeMagicWell() {
    const MagicWellData& well = Commander().magicWell;
    // The highest tier is the commander's level - unlockOnCommanderLevel + 1. Unlocked at 5 and
    // with level 8, tier 3 may rise (3 + 5 - 1 = 7) and tier 4 may not (8).
    if (well.currentTier + well.unlockOnCommanderLevel - 1 >= Commander().level) return UpgradeInfo::INSUFFICIENT_LEVEL;
    return Payable(well.price);
}

bool UpgradeMagicWell() {
    if (CanUpgradeMagicWell() != UpgradeInfo::AVAILABLE) return false;
    Raise(Commander().magicWell, "magic_well");
    UpdateMagicWellContext();
    Save();
    return true;
}

bool CanUnlockMagicWell() {
    const MagicWellData& well = Commander().magicWell;
    // Tier 0 stands for a locked well, so this turns false once UnlockMagicWell has set tier 1.
    return Commander().level >= well.unlockOnCommanderLevel && well.currentTier == 0;
}

void UnlockMagicWell() {
    Commander().magicWell.currentTier = 1;
    UpdateMagicWellContext();
    Save();
}

void OnboardMagicWell() {
    MagicWellData& well = Commander().magicWell;
    const int levelsAbove = Commander().level - well.unlockOnCommanderLevel;
    if (levelsAbove < 0) return;
    // Stays onboardLevelDiff behind the levels gained since the unlock. Unlocked at 5 with a
    // difference of 2, commander level 12 gives 7 - 2 = 5; level 6 gives -1, which becomes tier 1.
    // OnboardHeroUnits reads this tier, so the well has to be set before the heroes.
    const int tier = levelsAbove - well.onboardLevelDiff;
    well.currentTier = tier <= 0 ? 1 : std::min(tier, well.maxLevel);
    UpdateMagicWellContext();
    Save();
}

}  // namespace ZazaVediv::Plonko::PlayerUtils
