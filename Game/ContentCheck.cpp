/*
 * Tests the shipped tables against rules that the game's code relies on, and stops at the first
 * breach with an error naming table, row and field. CheckContent loads the object pools first,
 * because later checks look up prefabs and figures among their keys. Place carries the name for
 * the message, ForEachRow walks a table whose keys have to be unique, and ExpectRows asks for the
 * rows that have to be there. Loading is part of the test, since a table that cannot be read
 * throws as well.
 */
#include "Game/ContentCheck.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <numeric>
#include <set>

#include "Ads/HouseSdk/AdCard.h"
#include "Engine/Files/Assets.h"
#include "Game/Content/DataTable.h"
#include "Game/Content/EnemyVisualFactory.h"
#include "Game/Content/PowerUpFactory.h"
#include "Game/Content/TutorialData.h"
#include "Game/Content/TutorialFactory.h"
#include "Game/Content/UnitVisualFactory.h"
#include "Game/Core/ObjectPool.h"
#include "Game/Player/CommanderFactory.h"
#include "Game/Player/GameData.h"
#include "Game/Player/HatFactory.h"
#include "Game/Player/HeroUnitData.h"
#include "Game/Player/HeroUnitFactory.h"
#include "Game/Player/PlayerFactory.h"
#include "Game/Player/UnitFactory.h"
#include "Game/Regions/EventRegionFactory.h"
#include "Game/Regions/RegionFactory.h"
#include "Game/Services/AudioData.h"
#include "Game/Services/ContextInitializer.h"
#include "Game/Services/OfferProvider.h"
#include "Game/Services/StoreItem.h"
#include "Game/Stage/EnemyData.h"
#include "Game/Stage/EnemyFactory.h"
#include "Game/Stage/StageFactory.h"
#include "Game/Stage/WaveKind.h"

namespace ZazaVediv::Plonko {
namespace {

using Engine::Text::Format;

// The limits on how many enemies may come at once are worked out from this, and a fixed wave has
// to have just as many entries.
constexpr int kLanes = 6;
constexpr int kLastStage = 1000;  // growth has to hold up to here

// A table or one row of it, as the message names it.
class Place {
  public:
    explicit Place(std::string_view table) : _name(Format("Assets/Data/{0}.json", table)) {}
    // Works on a copy, so the place of the table can go on naming other rows. Index 0 is called
    // row 1.
    Place Row(size_t index) const {
        Place row = *this;
        row._name += Format(": row {0}", index + 1);
        return row;
    }

    // Field and rule are joined into one sentence, so the rule has to be worded as the breach:
    // "Assets/Data/unit.json: speed is not above 0".
    void Expect(bool holds, std::string_view field, std::string_view rule) const {
        if (!holds) throw Engine::ContentError(Format("{0}: {1} {2}", _name, field, rule));
    }
    // The steps of a level formula.
    void ExpectSteps(const std::vector<Modifier>& steps, std::string_view field) const {
        Expect(!steps.empty(), field, "has no step");
        // Looks for two neighbours of which the first is greater than or equal to the second.
        // Levels 1, 10, 10 are caught at the second pair; a list that rises strictly has no such
        // pair and gives end().
        Expect(std::ranges::adjacent_find(steps, std::ranges::greater_equal{}, &Modifier::fromLevel) == steps.end(),
               field, "has steps whose fromLevel does not rise");
        for (const Modifier& step : steps) {
            Expect(step.action == "add" || step.action == "multiply", field,
                   "has an action that is neither add nor multiply");
        }
    }

  private:
    std::string _name;
};

// Calls with each row and its place. No two rows have the same value of the key.
template <class Row, class Key, class Check>
void ForEachRow(const std::vector<Row>& rows, std::string_view table, Key key, Check check) {
    std::set<std::string> known;
    for (size_t i = 0; i < rows.size(); ++i) {
        const Place place = Place(table).Row(i);
        // invoke reads the key from a row as well as through a pointer to one, so lists of shared
        // pointers such as the tutorials can be walked too.
        const std::string& value = std::invoke(key, rows[i]);
        // insert tells whether the value was new. This comes before the row's own check, and the
        // doubled value itself stands in the message in place of a field.
        place.Expect(known.insert(value).second, value, "stands there twice");
        check(rows[i], place);
    }
}

// Asks for presence alone: rows beyond the listed values are allowed.
template <class Row, class Key>
void ExpectRows(const std::vector<Row>& rows, std::string_view table, Key key,
                std::initializer_list<std::string_view> values) {
    for (std::string_view value : values) {
        Place(table).Expect(std::ranges::find(rows, value, key) != rows.end(), value, "is missing");
    }
}

using PoolRows = std::vector<PoolRow>;

// The key is what is looked up; the field is merely how the message calls it.
void ExpectPool(const PoolRows& pools, const std::string& key, std::string_view field, const Place& place) {
    place.Expect(std::ranges::find(pools, key, &PoolRow::key) != pools.end(), field, "is the key of no object pool");
}

PoolRows CheckObjectPools() {
    const PoolRows pools = ObjectPool::LoadRows();
    ForEachRow(pools, "objectpools", &PoolRow::key, [](const PoolRow& pool, const Place& place) {
        // The table gives the path without its ending.
        place.Expect(Engine::Assets::Find(pool.path + ".ui").has_value(), "path", "leads to no scene file");
    });
    // What the code asks for by name; the tables name the rest.
    ExpectRows(
        pools, "objectpools", &PoolRow::key,
        {"AttackLine", "ChestEnemy", "HotshotUnit", "PN_Chest_InGame", "PN_Key_InGame", "Coin", "Diamond", "Orb"});
    ExpectRows(
        pools, "objectpools", &PoolRow::key,
        {"Fire", "destroy_enemy_particle", "destroy_unit_particle", "spawn_enemy_particle", "enemy_hit_wall_particle",
         "unit_attack_particle", "lightning1", "lightning3", "lightning4", "Meteor3", "Meteor4", "HotshotSmoke",
         "PoisonivySmoke", "PoisonivyDamage", "KamikazeSmoke", "NinjaDamage", "JuggernautDestroy"});
    return pools;
}

void CheckPlayer(const PoolRows& pools) {
    PlayerFactory::LoadDefaults();
    const CommanderData commander = CommanderFactory::CreateNew();
    const Place commanderPlace("commander");
    commanderPlace.Expect(commander.level >= 1, "level", "is below 1");
    commanderPlace.Expect(commander.initialFrontlineSize >= 1 && commander.initialBacksideSize >= 1,
                          "initialFrontlineSize or initialBacksideSize", "is below 1");
    commanderPlace.ExpectSteps(commander.experienceModifiers, "experienceModifiers");

    const BarracksData barracks = BarracksFactory::CreateNew();
    const Place barracksPlace("barracks");
    barracksPlace.ExpectSteps(barracks.unlockXPModifiers, "unlockXPModifiers");
    barracksPlace.ExpectSteps(barracks.upgradeCostModifiers, "upgradeCostModifiers");

    Place("wall").Expect(WallFactory::CreateNew().health >= 1, "health", "is below 1");
    // The results of this call and the next are dropped; what matters is that neither throws.
    ForgeFactory::CreateNew();
    MagicWellFactory::CreateNew();
    const UnitData unit = UnitFactory::CreateBaseUnit(UnitType::Frontline);
    Place("unit").Expect(unit.speed > 0, "speed", "is not above 0");
    ExpectPool(pools, unit.prefab, "prefab", Place("unit"));

    const auto heroes = HeroUnitFactory::CreateDefault();
    std::set<HeroType> types;
    ForEachRow(heroes, "herounits", &HeroUnitData::id, [&](const auto& hero, const Place& place) {
        // ForEachRow watches over the ids; the type has to be unique besides, as two rows could
        // share it under different ids.
        place.Expect(types.insert(hero->heroType).second, "heroType", "stands there twice");
        ExpectPool(pools, hero->prefab, "prefab", place);
        place.ExpectSteps(hero->damageModifiers, "damageModifiers");
        place.ExpectSteps(hero->upgradeCostModifiers, "upgradeCostModifiers");
    });
}

void CheckEnemies(const EnemyFactory::EnemySet& enemies, std::string_view table, const PoolRows& pools) {
    ForEachRow(enemies, table, &EnemyData::type, [&](const EnemyData& enemy, const Place& place) {
        place.Expect(enemy.health >= 1, "health", "is below 1");
        place.ExpectSteps(enemy.healthModifiers, "healthModifiers");
        place.ExpectSteps(enemy.currencyModifiers, "currencyModifiers");
        // The reward has to fit into an int even at the last stage. A reward of 10 with a
        // multiplier of 1.01 grows to about 210,000 over 1000 stages and passes; with 1.02 it
        // comes to about 4 billion, above the limit of 2,147,483,647, and fails.
        const double experience = enemy.xpReward * std::pow(double{enemy.xpMultiplier}, kLastStage);
        place.Expect(experience < std::numeric_limits<int>::max(), "xpMultiplier", "grows beyond all numbers");
        place.Expect(enemy.size.width >= 1 && enemy.size.height >= 1, "size", "is below 1");
        ExpectPool(pools, enemy.prefab, "prefab", place);
        // A faster one would land on a slower one, which then never moves again. Only these two come where nobody does.
        const bool isAlone = enemy.type == "fast" || enemy.type == "boss_fast";
        // The first row sets the common speed. If that is 1, a strong enemy with 2 fails, while a
        // fast one with 2 passes. Zero and less are refused for everybody.
        place.Expect(enemy.speed >= 1 && (isAlone || enemy.speed == enemies[0].speed), "speed",
                     "is not the one that all share");
    });
    ExpectRows(enemies, table, &EnemyData::type,
               {"standard", "strong", "superstrong", "shielded", "ranged", "fast", "ghost", "regenerator", "djinn",
                "projectile", "boss_strong", "boss_shielded", "boss_ranged", "boss_fast", "boss_ghost",
                "boss_regenerator", "boss_djinn"});
    // This asks for an id, where the list above asks for types.
    ExpectRows(enemies, table, &EnemyData::id, {"standard"});
}

void CheckStage(const StageData& stage, const EnemyFactory::EnemySet& enemies, const Place& place) {
    // Uses the same KindOfWave as SelectSpawningEnemyType, so a wave counts as empty here just
    // when a drawn stage would bring nobody.
    const auto isEmpty = [&](int wave) { return KindOfWave(stage, wave) == WaveKind::Empty; };
    place.Expect(stage.waveCount >= 11, "waveCount", "is below 11, the chest's wave in the first stages");
    // A stage is won when an enemy dies after the last wave has come.
    place.Expect(!isEmpty(stage.waveCount), "superStrongEnemySpawnWaves", "leaves the last wave empty");
    // The chest needs an enemy to carry it.
    place.Expect(!isEmpty(stage.chestWave), "chestWave", "is a wave without enemies");
    for (const char* type : {"standard", "strong", "superstrong"}) {
        const auto count = stage.enemyCounts.find(type);
        // GetSpawnAmount would quietly take 3 for a missing type, so the table has to name its
        // numbers. The throw also makes sure that count can be read below.
        place.Expect(count != stage.enemyCounts.end(), "enemyCounts", Format("lacks {0}", type));
        const auto& ratios = count->second.ratios;
        // The ratios are shares of a hundred: 50, 30 and 20 pass, 50, 30 and 10 do not.
        place.Expect(std::accumulate(ratios.begin(), ratios.end(), 0) == 100, type, "has ratios that do not make 100");
        // Two wide ones may already stand so that a third has no room.
        const int width = EnemyFactory::GetEnemy(enemies, type).size.width;
        // Narrow enemies may fill all six lanes. For a width of 2 the limit is 6 / 2 - 1 = 2: when
        // two of them stand in lanes 2 and 3 and in lanes 5 and 6, lanes 1 and 4 are free but
        // apart, and a third finds no place.
        place.Expect(count->second.Max() <= (width == 1 ? kLanes : kLanes / width - 1), type,
                     "may come in too great a number");
    }
}

// Nobody tests for room when fixed waves are placed, and who finds none can never be killed.
void CheckFixedWaves(const StageFactory::Waves& waves, const StageData& stage, const Place& file) {
    // SpawnEnemiesForFixedLevel reads the list by wave number, and at() would throw in the middle
    // of a stage if it ended early.
    file.Expect(static_cast<int>(waves.size()) >= stage.waveCount, "the list", "is shorter than the stage's waveCount");
    // Compares the number of zeros with six, which means an empty wave only if it has six lanes.
    // It is therefore used after the loop that makes sure of that.
    const auto isEmpty = [&](size_t wave) { return std::ranges::count(waves[wave], 0) == kLanes; };
    for (size_t wave = 0; wave < waves.size(); ++wave) {
        const Place place = file.Row(wave);
        const auto& lanes = waves[wave];
        // Has to come before the lanes are read by index below, which does not check the range.
        place.Expect(lanes.size() == kLanes, "the wave", "has not six lanes");
        for (int lane = 0; lane < kLanes; ++lane) {
            const std::string name = Format("lane {0}", lane + 1);
            place.Expect(lanes[lane] >= 0 && lanes[lane] <= 3, name, "is no enemy code from 0 to 3");
            // Codes 0 to 2 need no more than their own lane. Code 3 takes two lanes and two rows,
            // and the rest of the loop is about its room.
            if (lanes[lane] != 3) continue;
            // The lane holds the left half and the next one the right, which has to be 0 in the
            // list. A 3 in the sixth lane fails at the first half of the condition, before
            // anything past the end is read.
            place.Expect(lane + 1 < kLanes && lanes[lane + 1] == 0, name, "has no room for a wide enemy");
            // The first wave can hold no such enemy, as it has no wave before it. For later ones
            // the wave before is known to have six lanes, because the rows are walked in order.
            place.Expect(wave > 0 && waves[wave - 1][lane] == 0 && waves[wave - 1][lane + 1] == 0, name,
                         "has somebody in the wave before, where a tall enemy stands");
        }
    }
    // Row 10 is wave 11. It exists, because CheckStage has asked for a waveCount of at least 11
    // and the list is no shorter than that.
    file.Row(10).Expect(!isEmpty(10), "the chest's wave", "is empty");
    file.Row(stage.waveCount - 1).Expect(!isEmpty(stage.waveCount - 1), "the last wave", "is empty");
}

void CheckStages(const PoolRows& pools) {
    // The variants below are loaded with this set at hand, so it is tested before them.
    const auto enemies = EnemyFactory::LoadEnemySet("Data/enemies");
    CheckEnemies(enemies, "enemies", pools);
    for (const char* variant : {"enemies-easy", "enemies-normal", "enemies-hard"}) {
        CheckEnemies(EnemyFactory::LoadVariant(Format("Data/{0}", variant), enemies), variant, pools);
    }

    const std::vector<StageData> stages = StageFactory::LoadStages();
    const Place file("stage");
    // Comes before the loop over the fixed stages, which reads ten rows by index.
    file.Expect(stages.size() >= 10, "the list", "has fewer rows than there are fixed stages, 10");
    // Each row is tested before any fixed waves are, since CheckFixedWaves counts on a waveCount
    // that has passed.
    for (size_t i = 0; i < stages.size(); ++i) CheckStage(stages[i], enemies, file.Row(i));
    for (int i = 0; i < 10; ++i) {
        // Files count from 1 and rows from 0: the row at index 0 belongs to stage1.
        CheckFixedWaves(StageFactory::LoadFixedWaves(i + 1), stages[i], Place(Format("FixedStages/stage{0}", i + 1)));
    }
}

void CheckTutorials() {
    const auto tutorials = TutorialFactory::Create();
    // The triggers a tutorial may wait for. This list is kept by hand: a trigger new to the code
    // has to be added here before the table may name it, or the check refuses the tutorial.
    std::set<std::string, std::less<>> triggers = {
        // the start of a stage and the main screen
        "first_stage_started", "drill_tutorial_started", "poison_tutorial_started", "blaster_tutorial_started",
        "first_stage_completed", "second_stage_completed", "main_menu_visible", "barracks_menu_visible",
        "wall_menu_visible", "magic_well_visible", "locked_chest_visible", "magicwell_tutorial_started",
        "chest_hunt_step1", "saga_map_appeared", "orb_gained", "chest_waiting", "army_upgrade_affordable",
        "no_army_upgrade_affordable",
        // the battle
        "first_wave_spawned", "strong_enemy_spawned", "boss_spawned", "chest_spawned", "shielded_enemy_spawned",
        "ranged_enemy_spawned", "first_attack_over", "first_ever_unit_returned", "enemy_spawn_tutorial",
        "standard_enemy_about_to_attack", "strong_enemy_about_to_attack", "superstrong_enemy_about_to_attack",
        "chest_gained", "key_gained", "stage_failed", "chest_warning", "chest_not_collected", "meteor_barrage_reminder",
        "lightning_strike_reminder", "powerup1_tutorial_started", "powerup2_tutorial_started"};
    // Each tutorial brings two triggers of its own: AimShootTut adds after_AimShootTut and
    // AimShootTut_completed. They go in before any row is tested, because a tutorial may wait for
    // one further down the table.
    for (const auto& tutorial : tutorials) {
        triggers.insert("after_" + tutorial->id);
        triggers.insert(tutorial->id + "_completed");
    }
    const std::set<std::string_view> dismissals = {"tap_anywhere", "tap_highlight", "finger_down", "button_click"};
    ForEachRow(tutorials, "tutorial", &TutorialData::id, [&](const auto& tutorial, const Place& place) {
        place.Expect(tutorial->type == "game" || tutorial->type == "meta", "type", "is neither game nor meta");
        place.Expect(dismissals.contains(tutorial->dismissWhen), "dismissWhen", "is nothing that the player can do");
        for (const std::string& condition : tutorial->conditions) {
            place.Expect(triggers.contains(condition), "conditions",
                         Format("wait for {0}, which never comes", condition));
        }
        // An empty trigger is allowed, as such a tutorial waits for nothing after its dismissal.
        place.Expect(tutorial->completeWhen.empty() || triggers.contains(tutorial->completeWhen), "completeWhen",
                     "never comes");
    });
    ExpectRows(tutorials, "tutorial", &TutorialData::id,
               {"AimShootTut", "SpellSystemIntroduction", "SpellSystemIntroduction2", "MeteorStrikeIntroduction",
                "MeteorStrikeIntroduction2", "LightningStrikeIntroduction", "LightningStrikeIntroduction2",
                "MeteorBarrageReminder", "LightningStrikeReminder", "PlayEnd", "UpgradeWall", "CloseWall",
                "FrontlineUpgrade", "BacklineUpgrade3", "ChestIntroduction4", "UnlockedChestIntroduction",
                "UnlockedChestIntroduction2", "ChestHuntStep2"});
}

void CheckCatalogues(const PoolRows& pools) {
    const RegionFactory regions = RegionFactory::Load();
    const Place regionPlace("RegionFactory");
    regionPlace.Expect(regions.stagePerRegion >= 1 && regions.stagePerRegion <= 10, "stagePerRegion",
                       "is not from 1 to 10, the places of a stretch of the map");
    // A region counts as new when its unlock option differs in anything from a default one.
    const auto isNew = [](const RegionData& region) { return region.regionUnlockOption != RegionUnlockOption{}; };
    // The map begins with the regions that everybody has, by their places in the list.
    regionPlace.Expect(std::ranges::is_partitioned(regions.regions, std::not_fn(isNew)), "regions",
                       "has new ones before the old ones");
    regionPlace.Expect(std::ranges::count_if(regions.regions, std::not_fn(isNew)) >= 5, "regions",
                       "has fewer than five that are there from the start");
    ForEachRow(regions.regions, "RegionFactory", &RegionData::id, [&](const RegionData& region, const Place& place) {
        place.Expect(!region.standardEnemyColors.empty(), "standardEnemyColors", "has no colour");
        // Just the look that is put in has to have a pool; the one it replaces is not looked up
        // here.
        for (const auto& [instead, look] : region.monsters) ExpectPool(pools, look, "monsters", place);
    });
    EventRegionFactory::Instance();

    const EnemyVisualFactory& enemies = EnemyVisualFactory::Instance();
    const auto kinds = EnemyFactory::LoadEnemySet("Data/enemies");
    const Place enemyPlace("EnemyVisualFactory");
    for (const auto* looks : {&enemies.enemyVisuals, &enemies.enemySagaVisuals}) {
        // GetEnemyVisual falls back on the first row of either list, and at(0) would throw if
        // there were none.
        enemyPlace.Expect(!looks->empty(), "enemyVisuals or enemySagaVisuals", "has no row");
        for (const EnemyVisualData& look : *looks) {
            // The key also serves as the field, so the message shows which look has no pool.
            ExpectPool(pools, look.objectKey, look.objectKey, enemyPlace);
            enemyPlace.Expect(std::ranges::find(kinds, look.type, &EnemyData::type) != kinds.end(), look.type,
                              "is the type of no enemy");
        }
    }
    for (const auto* colors : {&enemies.healthBarColors, &enemies.healthBarBorderColor, &enemies.richTextMaterials}) {
        // BarEntry knows three groups, so a fourth colour would never be picked. Fewer will do, as
        // EntryOf repeats the last.
        enemyPlace.Expect(!colors->empty() && colors->size() <= 3,
                          "healthBarColors, healthBarBorderColor or richTextMaterials", "has not one to three colours");
    }
    // Two sizes at most, since GetEnemyHealthTextSize asks for entry 0 or 1.
    enemyPlace.Expect(!enemies.healthTextSize.empty() && enemies.healthTextSize.size() <= 2, "healthTextSize",
                      "has not one or two sizes");

    const UnitVisualFactory& units = UnitVisualFactory::Instance();
    // Beyond the end of its list LookOf turns to entries 25 to 29, so these have to exist. With 28
    // rows, level 29 would lead to 25 + 28 % 5 = 28, which is past the end, and at() would throw.
    // The same goes for the pictures below.
    Place("UnitVisualFactory").Expect(units.unitColors.size() >= 30, "unitColors", "has fewer than 30 rows");
    // One row is enough, because GetUnitTrail stops at the last.
    Place("UnitVisualFactory").Expect(!units.unitTrails.empty(), "unitTrails", "has no rows");
    Place("UnitVisualFactory").Expect(units.unitVisuals.size() >= 30, "Sprites/Units", "holds fewer than 30 pictures");

    const std::vector<HatData>& hats = HatFactory::Instance().hats;
    ForEachRow(hats, "HatFactory", &HatData::id, [](const HatData& hat, const Place& place) {
        // Concerns the one row HatDefault; for any other id the first half already holds.
        place.Expect(hat.id != "HatDefault" || hat.isUnlockedByDefault, "isUnlockedByDefault",
                     "is false for the first hat");
        place.Expect(Engine::Assets::Find("Sprites/" + hat.hatImage + ".svg").has_value(), "hatImage", "is not there");
    });
    ExpectRows(hats, "HatFactory", &HatData::id, {"HatDefault", "HatViking"});

    const std::vector<PowerUpData>& powerUps = PowerUpFactory::Instance().PowerUp;
    const Place powerUpPlace("PowerUpFactory");
    // Has to come first, as the next test reads rows 0 and 1 by index.
    powerUpPlace.Expect(powerUps.size() == 2, "PowerUp", "is not the meteor strike and the lightning strike");
    // The panel of both comes with the first.
    powerUpPlace.Expect(powerUps[0].unlockStage <= powerUps[1].unlockStage, "unlockStage",
                        "brings the lightning strike before the meteor strike");

    const std::vector<StoreItem> store = StoreFactory::LoadAll();
    ForEachRow(store, "store", &StoreItem::id, [](const StoreItem& item, const Place& place) {
        // Both sides have to agree: an item priced in real money is marked as isIAP, and one with
        // another currency is not.
        place.Expect(item.isIAP == (item.priceCurrency == Currency::Real), "isIAP", "does not fit priceCurrency");
        place.Expect(item.price > 0, "price", "is not above 0");
    });
    ExpectRows(store, "store", &StoreItem::id,
               {"small_gold_pack", "medium_gold_pack", "large_gold_pack", "small_diamond_pack", "medium_diamond_pack",
                "large_diamond_pack", "plonko_removeads", "plonko_skiprv", "plonko_starterpack"});
}

void CheckAdCards() {
    using Tarvo::Ads::House::CardContent;
    const auto cards = LoadTable<std::vector<CardContent>>("Data/adcards");
    // Looks for a card whose offer is empty. In an empty table there is none, so that fails here
    // too.
    const bool hasLasting = std::ranges::any_of(cards, &std::string::empty, &CardContent::offer);
    Place("adcards").Expect(hasLasting, "the table", "has no row that needs no offer");
    ForEachRow(cards, "adcards", &CardContent::picture, [](const CardContent& card, const Place& place) {
        place.Expect(Engine::Assets::Find("Sprites/" + card.picture + ".svg").has_value(), "picture", "is not there");
        // A card may name no offer or the starter pack; another name would tie it to an offer that
        // is never there.
        place.Expect(card.offer.empty() || card.offer == OfferProvider::OFFER_STARTER_PACK, "offer", "is never made");
    });
}

}  // namespace

void CheckContent() {
    const PoolRows pools = CheckObjectPools();
    CheckPlayer(pools);
    CheckStages(pools);
    CheckTutorials();
    CheckCatalogues(pools);
    CheckAdCards();
    // The results of these last three calls are not used; an exception from one of them ends the
    // check like a broken rule.
    AudioData::Load();
    Engine::Assets::Path("Data/credits.txt");
    ServiceKeys::Get();
}

}  // namespace ZazaVediv::Plonko
