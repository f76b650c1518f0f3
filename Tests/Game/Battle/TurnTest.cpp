/*
 * Checks the order of the statuses that make up a turn. One test asks Turn::GoTo directly about
 * single steps; the others run a headless battle frame by frame and compare the statuses passed
 * through. They also cover a pause in the middle of a turn and calls put off with Turn::After,
 * which must not outlive their battle.
 */
#include "Game/Battle/Turn.h"

#include <gtest/gtest.h>

#include "Engine/Core/Time.h"
#include "Tests/Support/HeadlessBattle.h"

using namespace ZazaVediv::Plonko;
using enum GameStatus;

// The status after each pass, without repeats.
static std::string Trace(HeadlessBattle& battle, int frames) {
    std::string trace;
    for (int i = 0; i < frames; ++i) {
        battle.Run(1);
        const std::string now = std::to_string(static_cast<int>(battle.Status()));
        // The leading space keeps whole numbers apart, so 10 is not taken for 0. Frames with 7, 7,
        // 0, 0 give " 7 0"; a status that returns after another one is written again.
        if (!trace.ends_with(" " + now)) trace += " " + now;
    }
    return trace;
}

TEST(TurnTest, OnlyTheRightStatusFollows) {
    Pools& pools = Pools::sharedInstance();
    pools.SetAllPools();
    const Entity battle = pools.game->CreateEntity();
    const struct {
        GameStatus from, to;
        bool follows;
    } cases[] = {
        {WAITING_INPUT, PLAYER_START_ATTACK, true},
        {WAITING_INPUT, POWERUP, true},
        {POWERUP, WAITING_INPUT, true},
        {POWERUP, PLAYER_START_ATTACK, false},
        {ENEMIES_ADVANCING, ENEMIES_MOVE_COMPLETE, true},
        {WAITING_INPUT, ENEMIES_MOVE_COMPLETE, false},  // a slide that ends late
        {PLAYER_ATTACKING, STAGE_ENDED, true},
        {STAGE_ENDED, STAGE_ENDED, false},
        {STAGE_ENDED, WAITING_INPUT, false},
        {STAGE_ENDED, PLAYER_ATTACK_OVER, false},
        {STAGE_ENDED, GAME_OVER, true},
        {GAME_OVER, STAGE_ENDED, false},
    };
    for (const auto& [from, to, follows] : cases) {
        battle.ReplaceGameStatus(from);
        EXPECT_EQ(Turn::GoTo(*pools.game, to), follows) << static_cast<int>(from) << " to " << static_cast<int>(to);
        // A refused step must leave the status as it was, not merely return false.
        EXPECT_EQ(battle.gameStatus().value, follows ? to : from);
    }
}

TEST(TurnTest, ATurnGoesRound) {
    HeadlessBattle battle;
    // An empty wave is skipped; then the enemy has to slide in.
    battle.StartWaves({{0, 0, 0, 0, 0, 0}, {0, 0, 1, 0, 0, 0}, {0, 0, 1, 0, 0, 0}});
    // The numbers are the values of GameStatus, so a new order in that enum changes these strings.
    EXPECT_EQ(Trace(battle, 40), " 7 0 8 4 6 7 0");
    battle.Shoot({-1, 0.2f});
    EXPECT_EQ(Trace(battle, 1), " 2");
    battle.RunUntil(ENEMIES_ADVANCING);
    EXPECT_EQ(Trace(battle, 30), " 4 6 7 0");
}

TEST(TurnTest, ThePausedTurnGoesOnAfterwards) {
    // A pause stops time as well, but something else may start it again meanwhile.
    for (const float timeScale : {0.0f, 1.0f}) {
        // With a scale of 1 the clock runs on, so the status alone has to hold the turn.
        HeadlessBattle battle;
        battle.StartWaves({{0, 0, 1, 0, 0, 0}});
        battle.Run(1);
        // As the screens do it: in place, so that no step hears of it.
        battle.Game().gameStatus().value = PAUSED;
        Engine::Time::SetScale(timeScale);
        battle.Run(60);
        EXPECT_EQ(battle.Status(), PAUSED);
        battle.Game().gameStatus().value = ENEMIES_ADVANCING;
        Engine::Time::SetScale(1);
        // Only the end is compared, since the trace may begin with the status just written back.
        EXPECT_TRUE(Trace(battle, 20).ends_with(" 6 7 0"));
    }
}

TEST(TurnTest, WhatABattlePutOffIsNoMatterOfTheNextOne) {
    HeadlessBattle battle;
    int calls = 0;
    battle.StartWaves({{0, 0, 1, 0, 0, 0}});
    battle.Run(1);
    Turn::After(battle.Game(), 0.5f, [&] { ++calls; });
    battle.Run(30);
    EXPECT_EQ(calls, 1);
    // This second call is still waiting when the battle is left. The next battle then runs 60
    // frames, twice what the first call needed, and the count must stay at 1.
    Turn::After(battle.Game(), 0.5f, [&] { ++calls; });
    battle.Leave();
    battle.StartWaves({{0, 0, 1, 0, 0, 0}});
    battle.Run(60);
    EXPECT_EQ(calls, 1);
}
