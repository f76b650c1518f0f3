/*
 * Builds the player's record, either fresh from the data tables or from stored JSON. Both ways
 * start with a commander from the tables and lay the player's own values over it, then fill unit
 * rows that are empty, create the tutorials and settle the tournament name. A stored record
 * supplies tiers, unit levels and flags, while units and buildings are made anew by their
 * factories. The result is returned by value; nothing here writes to storage.
 */
#include "Game/Player/PlayerFactory.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Game/Content/DataTable.h"
#include "Game/Content/TutorialData.h"
#include "Game/Content/TutorialFactory.h"
#include "Game/Player/CommanderFactory.h"
#include "Game/Player/PlayerSaveData.h"
#include "Game/Player/UnitFactory.h"

namespace ZazaVediv::Plonko {
namespace {

using Engine::Log;

constexpr UnitType kRows[] = {UnitType::Frontline, UnitType::Backside};

int InitialSize(const CommanderData& commander, UnitType row) {
    return row == UnitType::Frontline ? commander.initialFrontlineSize : commander.initialBacksideSize;
}

// Every row has at least its first units: upgrades and new units go by the level of those.
void FillEmptyRows(CommanderData& commander) {
    for (const UnitType row : kRows) {
        // A row with even one unit stays as it is; it is not topped up to its initial size.
        if (std::ranges::count(commander.units, row, &UnitData::type) > 0) continue;
        commander.units.insert(commander.units.end(), InitialSize(commander, row), UnitFactory::CreateBaseUnit(row));
    }
}

// Buildings as the tables have them now, at the tiers that the player has reached. A spoiled record may hold any
// number: a tier that does not exist becomes the nearest one, and a wall or forge without strength gets what its tier
// brings.
void LoadBuildings(CommanderData& commander, const PlayerSaveData& saved) {
    commander.barracks = BarracksFactory::CreateNew();
    commander.barracks.currentTier = saved.barracksTier;

    ForgeData& forge = commander.forge = ForgeFactory::CreateNew();
    // std::clamp needs a lower bound no greater than the upper, so the table's maxLevel must be at
    // least 1, here and for the wall.
    SetTier(forge, std::clamp(saved.forgeTier, 1, forge.maxLevel));
    // The new forge has the power of tier 1, so the gain counts once for each tier above it: power
    // 10, gain 5 and tier 4 give 10 + 5 * 3 = 25. A stored power above 0 then replaces this.
    forge.unitPower += forge.unitPowerGainPerLevel * (forge.currentTier - 1);
    if (saved.forgeUnitPower > 0) forge.unitPower = saved.forgeUnitPower;

    WallData& wall = commander.wall = WallFactory::CreateNew();
    SetTier(wall, std::clamp(saved.wallTier, 1, wall.maxLevel));
    // The argument is the number of upgrades behind the wall, so tier 1 asks for 0 of them.
    wall.health = wall.HealthAfter(wall.currentTier - 1);
    if (saved.wallHealth > 0) wall.health = saved.wallHealth;

    MagicWellData& well = commander.magicWell = MagicWellFactory::CreateNew();
    // Tier 0 is a well not yet unlocked. CanUpgradeMagicWell goes by the commander's level and not
    // by maxLevel, so tiers above maxLevel must survive loading: with maxLevel 10 and commander
    // level 14, a stored 12 stays 12.
    SetTier(well, std::clamp(saved.magicWellTier, 0, std::max(well.maxLevel, saved.level)));
}

}  // namespace

PlayerData PlayerFactory::LoadDefaults() { return LoadTable<PlayerData>("Data/player"); }

PlayerData PlayerFactory::CreateDefault() {
    PlayerData player = LoadDefaults();
    // The assignment yields player.commander itself, so what is changed through this reference
    // changes the player.
    CommanderData& commander = player.commander = CommanderFactory::CreateNew();
    Log::Plain("Player JSON: {0}", TableText("Data/player"));
    Log::Plain("Commander JSON: {0}", TableText("Data/commander"));
    for (const Modifier& step : commander.experienceModifiers) Log::Plain("{0}", step.ToText());

    player.stageLevel = 1;
    player.chests.clear();
    commander.experience = 0;
    commander.units.clear();
    // Needs the cleared list above and the row sizes that the commander got from its table.
    FillEmptyRows(commander);
    commander.barracks = BarracksFactory::CreateNew();
    commander.forge = ForgeFactory::CreateNew();
    commander.wall = WallFactory::CreateNew();
    commander.magicWell = MagicWellFactory::CreateNew();
    player.tutorials = TutorialFactory::Create();
    player.hasStarterPack = player.didIAP = player.canSeeAds = false;
    player.tournamentPlayerName = UpdateTournamentName(player);
    return player;
}

PlayerData PlayerFactory::LoadFromSavedData(const std::string& json) {
    Log::Plain("Loading from save data: {0}", json);
    const auto saved = Engine::FromJson<PlayerSaveData>(json);
    // The level is 0 in a fresh PlayerSaveData, so a record that never set it is refused here.
    if (saved.stageLevel < 1 || saved.level < 1) throw Engine::FormatError("it has no stage or no commander");

    PlayerData player;
    // Copies just the shared base part; the fields that PlayerSaveData adds are carried over one
    // by one below.
    static_cast<PlayerProgress&>(player) = saved;
    CommanderData& commander = player.commander = CommanderFactory::CreateNew();
    commander.level = saved.level;
    commander.experience = saved.experience;
    LoadBuildings(commander, saved);
    for (const UnitSaveData& unit : saved.units) commander.units.push_back(UnitFactory::CreateUnit(unit.type, unit.id));
    // Must follow the stored units. Run earlier, it would find both rows empty and add first units
    // beside the stored ones.
    FillEmptyRows(commander);

    // Progress is kept by place and name: a tutorial that moved within the table is shown again.
    player.tutorials = TutorialFactory::Create();
    // The table and the record may differ in length. With 5 tutorials in the table and 3 stored,
    // the last 2 keep the state the factory gave them.
    const size_t known = std::min(player.tutorials.size(), saved.tutorials.size());
    for (size_t i = 0; i < known; ++i) {
        TutorialData& tutorial = *player.tutorials[i];
        if (tutorial.id == saved.tutorials[i].id) tutorial.isCompleted = saved.tutorials[i].isCompleted;
    }
    for (const ChestSaveData& chest : saved.chests) {
        // Filled by position, and the order differs from that of ChestSaveData: here the stage
        // comes first.
        player.chests.push_back({chest.earnedStage, chest.softCurrency, chest.hardCurrency, chest.hasKey});
    }
    player.tournamentPlayerName = UpdateTournamentName(player);
    return player;
}

std::string PlayerFactory::UpdateTournamentName(const PlayerData& player) {
    return player.tournamentPlayerName.empty() ? NewGuestName() : player.tournamentPlayerName;
}

std::string PlayerFactory::NewGuestName() {
    return "Guest" + std::to_string(Engine::Random::Looks().Int(1984840, 9435430));
}

}  // namespace ZazaVediv::Plonko
