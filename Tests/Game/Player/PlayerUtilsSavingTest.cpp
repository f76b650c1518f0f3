/*
 * Follows the player's record through the store: creation from the tables, saving, loading,
 * migration from an older form and recovery from damaged text. Loading takes progress such as
 * levels, tiers and currencies from the record, while prices and unit strengths are worked out
 * from the tables. Migration flags beside the record tell which steps are done, so text and flags
 * have to agree. The heroes have a record of their own, which is tested for the same split between
 * stored and computed values.
 */
#include "Game/Player/PlayerUtilsSaving.h"

#include <gtest/gtest.h>

#include "Engine/Records/Json.h"
#include "Framework/Services/Persistence/BackEnds.h"
#include "Game/Content/TutorialData.h"
#include "Game/Player/CommanderFactory.h"
#include "Game/Player/HeroUnitFactory.h"
#include "Game/Player/HeroUnitUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/UnitFactory.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;

namespace {

class PlayerUtilsSavingTest : public testing::Test, public TestGame {
  protected:
    LogWatch log;

    // Each flag stands for one migration step; a new player and a saved one have them set as well,
    // or the next load would migrate a record that is already in the new form.
    bool HasAllFlags() const {
        return services.db.GetBool("didMigrateToV2") && services.db.GetBool("didMigrateToV3") &&
               services.db.GetBool("didMigrateToV4") && services.db.GetBool("didMigrateToV5");
    }
    std::string Stored() const { return services.db.GetString("player"); }
};

}  // namespace

PROCESS_EACH(PlayerUtilsSavingTest);

TEST_F(PlayerUtilsSavingTest, ANewPlayerComesFromTheTables) {
    const PlayerData player = PlayerUtils::Load();
    const CommanderData& commander = player.commander;
    EXPECT_EQ(player.stageLevel, 1);
    EXPECT_EQ(commander.experience, 0);
    EXPECT_TRUE(player.chests.empty());
    EXPECT_EQ(player.tournamentPlayerName.substr(0, 5), "Guest");
    // "Guest" is followed by 7 more characters.
    EXPECT_EQ(player.tournamentPlayerName.size(), 12);

    // The front row is created before the back row, which the first and last unit show.
    ASSERT_EQ(commander.units.size(), commander.initialFrontlineSize + commander.initialBacksideSize);
    EXPECT_EQ(commander.units.front().type, UnitType::Frontline);
    EXPECT_EQ(commander.units.back().type, UnitType::Backside);
    for (const UnitData& unit : commander.units) EXPECT_EQ(unit.powerLevel, 1);
    EXPECT_EQ(commander.wall.currentTier, 1);
    EXPECT_EQ(commander.magicWell.currentTier, 0);

    EXPECT_TRUE(HasAllFlags());
    EXPECT_FALSE(services.db.HasKey("player"));  // the first change saves it
}

TEST_F(PlayerUtilsSavingTest, TheRecordIsStoredInItsOwnFormAndComesBack) {
    game.player.tournamentPlayerName = "Ann";
    game.player.chests = {{3, 250, 5, true}};
    commander.units = {UnitFactory::CreateUnit(UnitType::Frontline, 2), UnitFactory::CreateUnit(UnitType::Backside, 7)};
    commander.magicWell.currentTier = 9;
    game.player.hasStarterPack = game.player.hasRemoveAds = game.player.hasSkipRV = game.player.didIAP = true;
    // Saving also sets the migration flags, which are checked further down.
    PlayerUtils::Save();
    const std::string stored = Stored();
    // The exact text is pinned because players' stored records depend on its names and their
    // order. A unit is kept as its id and type alone: the back unit created with 7 becomes
    // {"id":7,"type":1}, and its damage is looked up again on loading.
    EXPECT_EQ(stored,
              R"({"stageLevel":12,"softCurrency":1000,"hardCurrency":40,"previousStageIndex":0,)"
              R"("previousEventStageIndex":0,"stars":125,"lastTournamentDay":0,"highestBadge":0,)"
              R"("currentTournamentBadge":0,"tournamentPlayerName":"Ann","didChangePlayerName":false,)"
              R"("userGainedNewBadge":0,"currentTournamentEnded":0,"hasStarterPack":true,"hasRemoveAds":true,)"
              R"("hasSkipRV":true,"didIAP":true,"canSeeAds":false,"installDate":"0001-01-01T00:00:00","level":7,)"
              R"("experience":50,"barracksTier":1,"barracksArmySize":0,"forgeTier":1,"forgeUnitPower":10,"wallTier":3,)"
              R"("wallHealth":12,"magicWellTier":9,"units":[{"id":2,"type":0},{"id":7,"type":1}],"tutorials":[],)"
              R"("chests":[{"softCurrency":250,"hardCurrency":5,"earnedStage":3,"hasKey":true}]})");
    EXPECT_TRUE(HasAllFlags());

    const PlayerData loaded = PlayerUtils::Load();
    EXPECT_EQ(loaded.chests, game.player.chests);
    ASSERT_EQ(loaded.commander.units.size(), 2);
    EXPECT_EQ(loaded.commander.units[1].damage, UnitFactory::CreateUnit(UnitType::Backside, 7).damage);
    // Prices follow the tables of today.
    const WallData wall = WallFactory::CreateNew();
    // Tier 1 costs the base price, so tier 3 adds two gains, and the well of tier 9 adds eight.
    EXPECT_EQ(loaded.commander.wall.price, wall.price + 2 * wall.priceGainPerLevel);
    const MagicWellData well = MagicWellFactory::CreateNew();
    EXPECT_EQ(loaded.commander.magicWell.price, well.price + 8 * well.priceGainPerLevel);

    // Saving what was loaded must give the same text again, which shows that nothing is lost or
    // altered on the way.
    game.player = loaded;
    game.player.tutorials.clear();  // those of the table have come with it
    PlayerUtils::Save();
    EXPECT_EQ(Stored(), stored);
}

TEST_F(PlayerUtilsSavingTest, AnOldRecordIsBroughtToTheNewFormOnce) {
    // In the old form the commander is a nested object, units carry a powerLevel and buildings a
    // currentTier. No flag is set yet, so loading has to migrate.
    services.db.SetString("player", R"({"stageLevel":9,"softCurrency":70,"tournamentPlayerName":"Ann",
        "commander":{"level":4,"experience":11,"units":[{"powerLevel":2,"type":0},{"powerLevel":2,"type":1}],
                     "wall":{"currentTier":3,"health":12}},
        "tutorials":[{"id":"PlayEnd","isCompleted":true}]})");
    const PlayerData player = PlayerUtils::Load();
    EXPECT_EQ(player.stageLevel, 9);
    EXPECT_EQ(player.commander.level, 4);
    EXPECT_EQ(player.commander.units.size(), 2);
    EXPECT_EQ(player.commander.wall.health, 12);
    EXPECT_TRUE(HasAllFlags());
    EXPECT_NE(Stored().find(R"("tutorials":[])"), std::string::npos);  // tutorials of that age are shown anew
    EXPECT_TRUE(log.Contains("Migrating player json to v4"));

    // The log is emptied so that the next check sees the second load alone, which must find the
    // flags and leave the record as it is.
    log.lines.clear();
    PlayerUtils::Load();
    EXPECT_FALSE(log.Contains("Migrating"));
}

TEST_F(PlayerUtilsSavingTest, ARecordWrittenJustBeforeTheProgramDiedKeepsItsArmy) {
    PlayerUtils::Save();
    const std::string stored = Stored();
    // Imitates a program that ended after the new record was written but before its flag was. The
    // migration then meets a record that is already in the new form; it must recognise this, keep
    // the units and just set the flag again.
    services.db.Remove("didMigrateToV4");
    EXPECT_EQ(PlayerUtils::Load().commander.units.size(), commander.units.size());
    EXPECT_EQ(Stored(), stored);
    EXPECT_TRUE(HasAllFlags());
}

TEST_F(PlayerUtilsSavingTest, BuildingsOfASpoiledRecordCanStillBePlayedWith) {
    const WallData table = WallFactory::CreateNew();
    // A missing or negative health is worked out from the tier: tier 3 gives the table's health
    // plus two gains. A tier out of range is brought back to between 1 and maxLevel, while a
    // usable health such as 99 stays even then.
    const struct {
        const char* wall;
        int tier, health;
    } cases[] = {{R"("wallTier":3)", 3, table.health + 2 * table.healthPerLevel},
                 {R"("wallTier":3,"wallHealth":-7)", 3, table.health + 2 * table.healthPerLevel},
                 {R"("wallTier":2000000000,"wallHealth":99)", table.maxLevel, 99},
                 {R"("wallTier":-2000000000,"wallHealth":99)", 1, 99}};
    for (const auto& each : cases) {
        // Two thousand million fits into an int, but multiplied by a gain per level of 2 or more
        // it would not. The checks for values above 0 notice such an overflow. The well may go
        // down to tier 0, its state for a new player.
        services.db.SetString("player", R"({"stageLevel":5,"level":4,"units":[],"forgeTier":2000000000,)"
                                        R"("magicWellTier":-5,)" +
                                            std::string(each.wall) + "}");
        const CommanderData loaded = PlayerUtils::Load().commander;
        EXPECT_EQ(loaded.wall.currentTier, each.tier) << each.wall;
        EXPECT_EQ(loaded.wall.health, each.health) << each.wall;
        EXPECT_GT(loaded.wall.price, 0) << each.wall;
        EXPECT_GT(loaded.forge.unitPower, 0);
        EXPECT_EQ(loaded.magicWell.currentTier, 0);
    }
}

TEST_F(PlayerUtilsSavingTest, AnUnreadableRecordIsSetAsideAndTheGameStarts) {
    // Four kinds of damage: text that breaks off, a list in place of an object, a value of the
    // wrong type, and an object without content. In the round of the list the heroes' record gets
    // "{}" instead.
    for (const char* text : {"{\"stageLevel\":3,", "[]", R"({"stageLevel":"x"})", "{}"}) {
        services.db.SetString("player", text);
        services.db.SetString("heroUnits", text[0] == '[' ? "{}" : text);
        const auto fresh = GameFactory::Create();
        EXPECT_EQ(fresh->player.stageLevel, 1) << text;
        EXPECT_EQ(fresh->heroUnits.size(), HeroUnitFactory::CreateDefault().size()) << text;
        // The damaged text is moved away, so the next start does not stumble over it again.
        EXPECT_FALSE(services.db.HasKey("player")) << text;
    }
    EXPECT_TRUE(services.db.HasKey(ZazaVediv::Framework::RecordLostKey)) << "the player is told";
    // The first copy has no number and the second ends in 2. Later rounds must not overwrite the
    // earlier copies, so the first text is still here after four of them.
    EXPECT_EQ(services.db.GetString("player_unreadable"), "{\"stageLevel\":3,");
    EXPECT_EQ(services.db.GetString("player_unreadable2"), "[]");
    EXPECT_EQ(services.db.GetString("heroUnits_unreadable2"), "{}");
    EXPECT_TRUE(log.Contains("The stored \"player\" cannot be read and is kept as \"player_unreadable\""));
}

TEST_F(PlayerUtilsSavingTest, HeroesKeepTheirLevelsAndTakeTheRestFromTheTable) {
    HeroUnitUtils::HeroUnits heroes = HeroUnitUtils::Load();
    heroes[1]->level = 3;
    heroes[1]->initialDamage = 1'000'000;
    // Only the former second hero is saved, and it stands first. Its level must still reach the
    // second hero on loading, so heroes are matched by who they are and not by position; the one
    // missing from the record comes from the table with level 0.
    std::swap(heroes[0], heroes[1]);
    heroes.resize(1);
    HeroUnitUtils::Save(heroes);

    const HeroUnitUtils::HeroUnits loaded = HeroUnitUtils::Load();
    EXPECT_EQ(loaded[0]->level, 0);
    EXPECT_EQ(loaded[1]->level, 3);
    EXPECT_LT(loaded[1]->initialDamage, 1'000'000);
}
