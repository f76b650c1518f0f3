/*
 * Checks that a started battle brings in its first wave for some frames before the player may aim.
 */
#include <gtest/gtest.h>

#include "Tests/Support/HeadlessBattle.h"

using namespace ZazaVediv::Plonko;

TEST(BattleTest, TheFirstWaveStandsBeforeThePlayerMayAim) {
    HeadlessBattle battle;
    battle.Start(1);
    battle.Run(1);
    EXPECT_EQ(battle.Status(), GameStatus::ENEMIES_ADVANCING);
    battle.Run(20);
    EXPECT_EQ(battle.Status(), GameStatus::WAITING_INPUT);
}
