/*
 * Checks that early stages come from a table, which is used again for later ones, and that very
 * late stages have no listed waves.
 */
#include "Game/Stage/StageFactory.h"

#include <gtest/gtest.h>

using namespace ZazaVediv::Plonko;

TEST(StageFactoryTest, FirstStagesAreFixedAndTheTableBeginsAnewAfterItsEnd) {
    const StageData third = StageFactory::CreateStage(3);
    EXPECT_EQ(third.waves.size(), 21);
    EXPECT_EQ(third.chestWave, 11);
    const auto waves = [](int stage) { return StageFactory::CreateStage(stage).strongEnemySpawnWaves; };
    EXPECT_EQ(waves(13), third.strongEnemySpawnWaves);
    // Stage 51 repeats stage 11, so 50 is the last before the return.
    EXPECT_EQ(waves(51), waves(11));
    EXPECT_NE(waves(50), waves(11));

    const StageData late = StageFactory::CreateStage(1000);
    EXPECT_TRUE(late.waves.empty());
    EXPECT_EQ(late.shieldedEnemyStartLevel, 15);
    EXPECT_EQ(late.rangedEnemyStartLevel, 31);
    EXPECT_EQ(late.useableMeteorPowerUp, 3);
    EXPECT_EQ(late.useableLightningPowerUp, 3);
}
