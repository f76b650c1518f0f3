/*
 * Buys upgrades for the wall, the unit rows, the magic well and the heroes, and checks what is
 * paid, what rises and what is reported. Each purchase has a matching question that names the
 * reason when it is not possible. Levels form a chain: the commander limits the buildings and
 * rows, and the well limits the heroes. Two onboarding calls lift a well and heroes that arrive
 * late to a fitting level without a purchase.
 */
#include "Game/Player/PlayerUtilsUpgrades.h"

#include <gtest/gtest.h>

#include "Engine/Loop/Loop.h"
#include "Game/Player/HeroUnitUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/Tickets.h"
#include "Game/Player/UnitUtils.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;

namespace {

class PlayerUtilsUpgradesTest : public testing::Test, public TestGame {
  protected:
    // A reference into the player's record, so assigning to it sets the balance the upgrades draw
    // on.
    int& gold = game.player.softCurrency;

    // Looks for two fragments in the latest event, so fields between them may change freely. The
    // assertion guards back() against an empty list, but it leaves only this helper and not the
    // calling test.
    void ExpectReport(const std::string& start, const std::string& end) const {
        ASSERT_FALSE(services.analytics.events.empty());
        const std::string& event = services.analytics.events.back();
        EXPECT_NE(event.find(start), std::string::npos) << event;
        EXPECT_NE(event.find(end), std::string::npos) << event;
    }
};

}  // namespace

TEST_F(PlayerUtilsUpgradesTest, TheWallGrowsForGoldUpToTheCommandersLevel) {
    EXPECT_TRUE(PlayerUtils::UpgradeWall());
    // The wall of tier 3 costs 800 of the 1000 gold; the next tier costs 900, more than the 200
    // left.
    EXPECT_EQ(gold, 200);
    EXPECT_EQ(commander.wall.currentTier, 4);
    EXPECT_EQ(commander.wall.health, 13);
    EXPECT_EQ(commander.wall.price, 900);
    ExpectReport("type=upgrade item=wall item_level=4", "amount=800");

    EXPECT_EQ(PlayerUtils::CanUpgradeWall(), UpgradeInfo::INSUFFICIENT_CURRENCY);
    EXPECT_FALSE(PlayerUtils::UpgradeWall());
    EXPECT_EQ(gold, 200);
    commander.wall.currentTier = commander.level;
    // Gold is still short here, yet the level is named, and below the maximum is named before the
    // level. The answers are thus ranked: maximum, level, then currency.
    EXPECT_EQ(PlayerUtils::CanUpgradeWall(), UpgradeInfo::INSUFFICIENT_LEVEL);
    commander.wall.maxLevel = commander.level;
    EXPECT_EQ(PlayerUtils::CanUpgradeWall(), UpgradeInfo::MAX_LEVEL);
}

TEST_F(PlayerUtilsUpgradesTest, ATicketPaysWhatTheGoldLacks) {
    gold = 250;
    Tickets::Add("wall");
    EXPECT_EQ(PlayerUtils::CanUpgradeWall(), UpgradeInfo::TICKET_PASS);
    EXPECT_TRUE(PlayerUtils::UpgradeWall());
    // The ticket covers the missing 550: the gold goes down to 0 and not below, the ticket is used
    // up, and the report still names the full price.
    EXPECT_EQ(gold, 0);
    EXPECT_FALSE(Tickets::Has("wall"));
    ExpectReport("item=wall", "amount=800");

    gold = 100;
    Tickets::Add("first_unit_upgrade");
    Tickets::Add("second_unit_upgrade");
    EXPECT_EQ(PlayerUtils::CanUpgradeUnits(UnitType::Frontline), UpgradeInfo::TICKET_PASS);
    // The question about the barracks looks at gold alone, so it says no even while a ticket would
    // let the row rise.
    EXPECT_FALSE(PlayerUtils::CanUpgradeBarracks());  // a ticket does not count as gold
    PlayerUtils::UpgradeUnits(UnitType::Frontline);
    EXPECT_EQ(gold, 0);
    ExpectReport("item=front_units item_level=4", "amount=900");
    EXPECT_FALSE(Tickets::Has("second_unit_upgrade"));
}

TEST_F(PlayerUtilsUpgradesTest, ARowRisesAsAWhole) {
    PlayerUtils::UpgradeUnits(UnitType::Frontline);
    EXPECT_EQ(gold, 100);  // 3 units of level 3, 300 each
    ExpectReport("item=front_units item_level=4", "amount=900");
    ASSERT_EQ(commander.units.size(), 5);
    EXPECT_EQ(commander.units[1].type, UnitType::Backside);
    EXPECT_EQ(commander.units[2].type, UnitType::Frontline);  // the risen ones stand at the end
    EXPECT_EQ(UnitUtils::GetUnitLevel(UnitType::Frontline), 4);

    commander.barracks.levelDiff = -2;
    // The limit for a row is the commander's level plus levelDiff, here 7 - 2 = 5, which the back
    // row has already reached.
    EXPECT_EQ(PlayerUtils::CanUpgradeUnits(UnitType::Backside), UpgradeInfo::INSUFFICIENT_LEVEL);
}

TEST_F(PlayerUtilsUpgradesTest, TheWellFollowsTheCommanderAndCapsTheHeroes) {
    gold = 10'000;
    commander.magicWell.currentTier = 3;
    const HeroUnitData& hero = *game.heroUnits[1];  // comes with tier 3
    EXPECT_EQ(HeroUnitUtils::GetUnlockedHero(), game.heroUnits[1]);
    HeroUnitUtils::UpgradeHeroUnit(hero);
    EXPECT_EQ(hero.level, 1);
    EXPECT_EQ(gold, 9900);
    ExpectReport("item=PoisonIvy item_level=1", "amount=100");
    // A hero that comes with tier 3 may reach level 1 while the well has tier 3; each further tier
    // allows one level more.
    EXPECT_EQ(HeroUnitUtils::CanUpgradeHeroUnit(hero), UpgradeInfo::INSUFFICIENT_LEVEL);

    EXPECT_TRUE(PlayerUtils::UpgradeMagicWell());
    EXPECT_EQ(commander.magicWell.price, 2000);
    EXPECT_EQ(HeroUnitUtils::CanUpgradeHeroUnit(hero), UpgradeInfo::AVAILABLE);
    EXPECT_EQ(PlayerUtils::CanUpgradeMagicWell(), UpgradeInfo::INSUFFICIENT_LEVEL);  // level 7, well from 4 on
}

TEST_F(PlayerUtilsUpgradesTest, AWellThatCameLateCatchesUp) {
    commander.magicWell.currentTier = 0;
    commander.magicWell.unlockOnCommanderLevel = 10;
    commander.magicWell.onboardLevelDiff = 4;
    commander.magicWell.maxLevel = 5;
    struct Case {
        int commanderLevel, tier;
    };
    // Below level 10 the well stays at 0. From then on the tier is the level minus 10 and minus 4,
    // but at least 1 and at most maxLevel: 12 gives 1, 16 gives 2, and 20 would give 6 but stops
    // at 5.
    for (const auto& [level, tier] : {Case{9, 0}, {12, 1}, {16, 2}, {20, 5}}) {
        commander.level = level;
        PlayerUtils::OnboardMagicWell();
        EXPECT_EQ(commander.magicWell.currentTier, tier) << level;
    }
    game.heroUnits[1]->unlockLevel = 6;
    game.heroUnits[1]->level = 2;
    // The well has tier 5 by now, below the second hero's unlock level of 6, so that hero is
    // passed over.
    HeroUnitUtils::OnboardHeroUnits();
    EXPECT_EQ(game.heroUnits[0]->level, 4);
    EXPECT_EQ(game.heroUnits[1]->level, 2);  // still locked
}
