/*
 * Checks the bookkeeping of a stage: attempts, experience, damage, gold, chests and the strength
 * of the power-ups. Play creates a world for a stage level and hands out its StageData, which the
 * tests then fill with waves of their own. The StageUtils functions take no stage as argument and
 * work on that current one, so Play has to come before them. Expected gold is worked out from the
 * enemy tables, so a new price does not break the tests.
 */
#include "Game/Battle/PowerUps/PowerUpCharges.h"
#include "Game/Battle/StageEnd/ChestContent.h"
#include "Game/Battle/StageUtils.h"

#include <gtest/gtest.h>

#include <limits>

#include "Game/Core/GameEvents.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Stage/EnemyFactory.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;

namespace {

struct StageUtilsTest : testing::Test {
    // The reference leads into the live stage: what a test writes there is what StageUtils reads
    // next.
    StageData& Play(int stage) {
        world.game.player.stageLevel = stage;
        return PlayerUtils::CreateWorld().world->stage;
    }
    static int Gold(std::string_view type) {
        return EnemyFactory::GetEnemy(EnemyFactory::GetEnemySet(EnemyDifficulty::Default), type).currencyReward;
    }

    TestGame world;
};

}  // namespace

TEST_F(StageUtilsTest, EveryAttemptAtAStageIsCounted) {
    EXPECT_EQ(Play(12).index, 1);
    EXPECT_EQ(Play(12).index, 2);
}

TEST_F(StageUtilsTest, VeryHighStagesFillTheirCounts) {
    Play(8000);
    constexpr int kMost = std::numeric_limits<int>::max();
    // The second round would overflow an int in a plain addition; the counts must stay at the
    // maximum instead.
    for (int i = 0; i < 2; ++i) {
        StageUtils::AddXpEarned(kMost);
        StageUtils::AddDamageDealt(kMost);
    }
    EXPECT_EQ(StageUtils::GetXpEarned(), kMost);
    EXPECT_EQ(StageUtils::GetDamageDealt(), kMost);
}

TEST_F(StageUtilsTest, NewStageForgetsTheShotsOfTheLastOne) {
    // The reset hangs on OnGameInitializing, so the listener has to be there before the event is
    // raised below.
    StageUtils::ListenToStages();
    Play(12);
    StageUtils::AddRangedEnemyDamageToHappen(4);
    GameEvents::OnGameInitializing.Raise(world.game);
    EXPECT_EQ(StageUtils::UpcomingRangedEnemyDamage(), 0);
    EXPECT_EQ(StageUtils::GetCommanderHealth(), world.commander.wall.health);
    EXPECT_EQ(StageUtils::GetInitialArmyDamage(), PlayerUtils::GetTotalArmyDamage());
}

TEST_F(StageUtilsTest, ChestPaysWhatTheWholeStageCouldHavePaid) {
    StageData& stage = Play(12);
    stage.waveCount = 21;
    stage.superStrongEnemySpawnWaves = {21};
    stage.strongEnemySpawnWaves = {19};
    // The ratios are percentages for one, two and more enemies: {50, 50} means one or two strong
    // ones, 1.5 on average, and {100} exactly one superstrong.
    stage.enemyCounts = {{"strong", {{50, 50}}}, {"superstrong", {{100}}}};
    StageUtils::AddGoldEarned(500);
    StageUtils::AddSoftCurrencyToChest(70);  // no chest yet
    StageUtils::DropChest(0, 5, 12);

    stage.currentWaveIndex = 17;  // 18 brings three standard ones, 19 one or two strong ones, 20 nobody
    // Multiplied before it is halved, so that the integer division loses at most half a coin.
    const int possible = 3 * Gold("standard") + Gold("strong") * 3 / 2 + Gold("superstrong");
    EXPECT_EQ(StageUtils::GetPossibleGold(), possible);
    StageUtils::AddSoftCurrencyToChest(70);
    // 570 is the 500 earned plus the 70 added after the drop; the 70 added before it is lost.
    const ChestData chest{12, 570 + possible, 5};
    EXPECT_EQ(stage.chest, chest);
    stage.currentWaveIndex = 21;
    EXPECT_EQ(StageUtils::GetPossibleGold(), 0);
    stage.currentWaveIndex = 15;
    // The strong wave 19 now lies within the row of boss waves and pays nothing either.
    stage.superStrongEnemySpawnWaves = {17, 18, 19, 20, 21};
    EXPECT_EQ(StageUtils::GetPossibleGold(), Gold("superstrong")) << "of boss waves in a row only the last one comes";

    // The second call must not hand out the same chest again.
    for (int i = 0; i < 2; ++i) StageUtils::RewardChest();
    EXPECT_EQ(PlayerUtils::GetChests(), std::vector{chest});
}

TEST_F(StageUtilsTest, NoWaveTakesGoldAwayOnTheMapWithRegions) {
    world.services.db.SetString("sagamap", "test");
    StageData& stage = Play(12);
    stage.waveCount = 21;
    // The stage's own index is the loop variable because GetPossibleGold reads it. It runs up to
    // 21, where no wave is left.
    for (stage.currentWaveIndex = 0; stage.currentWaveIndex <= 21; ++stage.currentWaveIndex) {
        EXPECT_GE(StageUtils::GetPossibleGold(), 0) << stage.currentWaveIndex;
    }
}

TEST_F(StageUtilsTest, FixedWavesPayByTheirEnemies) {
    StageData& stage = Play(3);
    stage.waves = {{3, 0, 0, 0, 0, 0}, {1, 0, 2, 0, 0, 1}, {0, 0, 3, 0, 0, 0}};
    // Counting starts with the row at this index, so the superstrong enemy (3) of the first row is
    // left out. The other two rows hold 1, 2, 1 and 3.
    stage.currentWaveIndex = 1;
    EXPECT_EQ(StageUtils::GetPossibleGold(), 2 * Gold("standard") + Gold("strong") + Gold("superstrong"));
}

TEST_F(StageUtilsTest, StatisticsGatherByHeroAndEnemy) {
    Play(12);
    StageUtils::UseHeroUnit("ninja", 4);
    StageUtils::GiveDamageWithHeroUnit("ninja", 5, 30);
    StageUtils::GiveDamageWithHeroUnit("ninja", 5, 12);
    const HeroUsageData& ninja = StageUtils::GetUsedHeroes().at("ninja");
    // The level is the 4 given on use, not the 5 passed with the damage; 30 + 12 make 42 in two
    // hits.
    EXPECT_EQ((std::vector{ninja.level, ninja.moves, ninja.hits, ninja.damage}), (std::vector{4, 1, 2, 42}));

    StageUtils::GiveDamageWithEnemies("superstrong", 3);
    StageUtils::GiveDamageWithEnemies("boss_ghost", 2);
    StageUtils::GiveDamageWithEnemies("projectile", 1);
    // Both enemies share one entry, 3 + 2 = 5, while the projectile has its own.
    EXPECT_EQ(StageUtils::GetEnemyDamages(), (std::map<std::string, int>{{"", 5}, {"arw", 1}}));
}

TEST_F(StageUtilsTest, StrikesFollowTheHealthOfTheEnemies) {
    Play(12);
    EXPECT_GE(StageUtils::GetMeteorStrikeDamage(), PlayerUtils::GetEnemyTypeHealth("standard"));
    // Rounded up, so three blows always suffice for a standard enemy: a health of 100 gives 34,
    // and 3 * 34 = 102.
    EXPECT_EQ(StageUtils::GetLightningStrikeDamage(), (PlayerUtils::GetEnemyTypeHealth("standard") + 2) / 3);
    for (int i = 0; i < 3; ++i) {
        EXPECT_TRUE(StageUtils::CanCastMeteorStrike());
        StageUtils::ReduceUseableMeteor();
    }
    EXPECT_FALSE(StageUtils::CanCastMeteorStrike());
}
