/*
 * Builds the parts of a player's record from data tables: commander, buildings, units, heroes and
 * tutorials. Buildings get their starting tier and units their level on top of the table's values,
 * while saved heroes are the table's heroes with stored levels laid over them.
 */
#include "Game/Player/Factories.h"

#include <algorithm>

#include "Game/Content/DataTable.h"
#include "Game/Player/GameData.h"
#include "Game/Player/HeroUnitData.h"
#include "Game/Tutorials/TutorialData.h"

namespace ZazaVediv::Plonko {
namespace {

// Serves the barracks too, which SetTier can't: BarracksData has no price.
template <class Building>
Building NewBuilding(const std::string& table, int tier) {
    auto building = LoadTable<Building>(table);
    building.currentTier = tier;
    return building;
}

// The part of a saved hero that counts. Everything else comes from the table, so changed costs or
// damage reach existing players as well.
struct StoredHero {
    std::string id;
    int level = 0;
    FIELDS(StoredHero, id, level)
};

}  // namespace

CommanderData CommanderFactory::CreateNew() { return LoadTable<CommanderData>("Data/commander"); }
BarracksData BarracksFactory::CreateNew() { return NewBuilding<BarracksData>("Data/barracks", 1); }
ForgeData ForgeFactory::CreateNew() { return NewBuilding<ForgeData>("Data/forge", 1); }
WallData WallFactory::CreateNew() { return NewBuilding<WallData>("Data/wall", 1); }
MagicWellData MagicWellFactory::CreateNew() { return NewBuilding<MagicWellData>("Data/magicwell", 0); }

UnitData UnitFactory::CreateBaseUnit(UnitType row) { return CreateUnit(row, 1); }

UnitData UnitFactory::CreateUnit(UnitType row, int powerLevel) {
    // Read once, at the first call; each unit is then a copy that may be changed freely.
    static const auto baseUnit = LoadTable<UnitData>("Data/unit");
    UnitData unit = baseUnit;
    unit.type = row;
    unit.powerLevel = powerLevel;
    unit.id = std::to_string(powerLevel);
    // Level 1 keeps the table's damage. With a damage of 10 and a gain of 3, level 4 gives 10 + 3
    // * 3 = 19.
    unit.damage += unit.damageGainPerLevel * (powerLevel - 1);
    return unit;
}

std::vector<std::shared_ptr<HeroUnitData>> HeroUnitFactory::CreateDefault() {
    return LoadTable<std::vector<std::shared_ptr<HeroUnitData>>>("Data/herounits");
}

std::vector<std::shared_ptr<HeroUnitData>> HeroUnitFactory::LoadFromSavedData(const std::string& json) {
    const auto stored = Engine::FromJson<std::vector<StoredHero>>(json);
    auto heroes = CreateDefault();
    // Going through the table's heroes keeps their order and drops stored ones that the table no
    // longer has.
    for (const auto& hero : heroes) {
        const auto found = std::ranges::find(stored, hero->id, &StoredHero::id);
        if (found != stored.end()) hero->level = found->level;
    }
    return heroes;
}

std::vector<std::shared_ptr<TutorialData>> TutorialFactory::Create(const std::string& table) {
    return LoadTable<std::vector<std::shared_ptr<TutorialData>>>(table);
}

}  // namespace ZazaVediv::Plonko
