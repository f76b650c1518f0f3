/*
 * Checks how an enemy's health, rewards and spawn odds come from its table, and how its looks are
 * chosen. The fixture writes small JSON tables into a temporary folder and makes it the source of
 * the assets. EnemyFactory starts from the main table and lets the "difficulty" and "updatestage"
 * entries in the database change the result, so tests set those before they create an enemy.
 */
#include "Game/Stage/EnemyFactory.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "Engine/Core/Error.h"
#include "Engine/Files/Assets.h"
#include "Engine/Files/Files.h"
#include "Game/Content/EnemyVisualFactory.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;

namespace {

// Small tables of two kinds: the main one, and a normal one for players under test.
struct EnemyFactoryTest : testing::Test {
    EnemyFactoryTest() {
        const std::string folder = testing::TempDir() + "EnemyAssets";
        const auto write = [&](const char* name, std::string_view text) {
            std::filesystem::create_directories(folder + "/Data");
            Engine::ReplaceFile(folder + "/Data/" + name + ".json", text, Engine::Flush::No);
        };
        // The numbers are chosen for easy reckoning. A modifier without a value adds nothing, so
        // health stays at 300 below stage 900, except at stage 25, where the override replaces it.
        write("enemies", R"([
            {"id": "standard", "type": "standard", "health": 300, "healthOverrides": {"25": 999}, "xpReward": 10,
             "healthModifiers": [{"fromLevel": 900, "value": 1}, {"fromLevel": 1}], "xpMultiplier": 1.25,
             "currencyReward": 4, "currencyModifiers": [{"fromLevel": 1, "action": "add", "value": 2}], "speed": 1},
            {"id": "boss", "type": "superstrong", "health": 100, "healthModifiers": [{"fromLevel": 1}],
             "currencyModifiers": [{"fromLevel": 1}], "unlocksAt": 5,
             "spawnProbabilities": [{"region": 1, "ratio": 30}], "spawnOverrides": [{"region": 1, "ratio": 70}]}])");
        write("enemies-easy", "[]");
        write("enemies-normal", R"([{"type": "standard", "health": 100}, {"type": "superstrong", "health": 900}])");
        write("enemies-hard", R"([{"type": "standard", "health": 777}])");
        Engine::Assets::TakeFrom(folder);
    }

    static int Health(int stage, std::string_view type = "standard") {
        return EnemyFactory::CreateForStage(stage, type).health;
    }

    TestGame world;
};

}  // namespace

PROCESS_EACH(EnemyFactoryTest);

TEST_F(EnemyFactoryTest, EnemyGrowsWithTheStage) {
    EXPECT_EQ(Health(24), 300);
    EXPECT_EQ(Health(25), 999);
    const EnemyData enemy = EnemyFactory::CreateForStage(3, "standard");
    // The start value counts for stage 1, and each later stage adds 2: 4 + 2 * 2 = 8.
    EXPECT_EQ(enemy.currencyReward, 8);
    // The multiplier is applied once for each stage after the first: 10 * 1.25 * 1.25 = 15.625,
    // rounded to 16. On stage 2 the half in 12.5 goes to the even 12.
    EXPECT_EQ(enemy.xpReward, 16);                                        // 15.625
    EXPECT_EQ(EnemyFactory::CreateForStage(2, "standard").xpReward, 12);  // 12.5
    // 10 * 1.25^999 is far beyond an int and has to stop at its maximum instead of overflowing.
    EXPECT_EQ(EnemyFactory::CreateForStage(1000, "standard").xpReward, std::numeric_limits<int>::max());
    EXPECT_THROW(EnemyFactory::CreateForStage(3, "weak"), Engine::InvalidArgument);
}

// 10 health a stage, 50 for the strongest, from the stage at which the change arrived.
TEST_F(EnemyFactoryTest, PlayersUnderTestComeToTheMainTableStepByStep) {
    world.services.db.SetString("difficulty", "control");
    world.services.db.SetInt("updatestage", 40);
    EXPECT_EQ(Health(40), 100);
    EXPECT_EQ(Health(45), 150);
    // The steps end at the main table's value: 100 + 30 * 10 would be 400, but 300 is the goal.
    // The strongest comes down in the same way: 900 - 5 * 50 = 650 at stage 45, then it stops at
    // 100.
    EXPECT_EQ(Health(70), 300);
    EXPECT_EQ(Health(45, "superstrong"), 650);
    EXPECT_EQ(Health(70, "superstrong"), 100);
    // An override in the main table holds for these players too.
    EXPECT_EQ(Health(25), 999);
}

TEST_F(EnemyFactoryTest, AVariantChangesWhatItNames) {
    world.services.db.SetString("difficulty", "hard");
    EXPECT_EQ(Health(24), 777);
    // The hard table has no entry for this type, so the main one applies. The same goes for single
    // fields: the standard enemy there names only its health and keeps its currency.
    EXPECT_EQ(Health(24, "superstrong"), 100);
    EXPECT_EQ(EnemyFactory::CreateForStage(3, "standard").currencyReward, 8);
}

TEST_F(EnemyFactoryTest, SpawnOddsFollowTheRegion) {
    EXPECT_TRUE(EnemyFactory::CalculateSpawnProbabilities(4, 0).empty());
    const auto odds = EnemyFactory::CalculateSpawnProbabilities(5, 0);
    ASSERT_EQ(odds.size(), 1);
    EXPECT_EQ(odds[0].type, "boss");
    // The override's 70 takes the place of the 30; the two are not added.
    EXPECT_EQ(odds[0].ratio, 70);
    EXPECT_EQ(EnemyFactory::GetSpawnProbability("boss", 1).ratio, 0);
}

TEST(EnemyVisualFactoryTest, LooksFollowKindAndWave) {
    const EnemyVisualFactory& looks = EnemyVisualFactory::Instance();
    // Looks are compared by their position in the factory's lists, so entries may change but must
    // not be reordered.
    EXPECT_EQ(looks.GetEnemyVisual(7, "standard", false), looks.enemyVisuals[3].objectKey);
    EXPECT_EQ(looks.GetEnemyVisual(7, "standard", true), looks.enemyVisuals[8].objectKey);
    EXPECT_EQ(looks.GetEnemyVisual(7, "strong", true), looks.enemyVisuals[9].objectKey);
    EXPECT_EQ(looks.GetEnemyVisual("boss_djinn"), looks.enemySagaVisuals[14].objectKey);
    EXPECT_EQ(looks.GetEnemyHealthTextSize("boss_djinn"), looks.healthTextSize[0]);
    EXPECT_EQ(looks.GetEnemyHealthTextSize("fast"), looks.healthTextSize[1]);
    EXPECT_EQ(looks.GetEnemyHealthBarColor("superstrong"), looks.healthBarColors[2]);
}
