/*
 * Runs whole battles without a screen and checks what the controller makes of them: that a seed
 * fixes their course, and that starting and pausing leave the right traces in the database. Course
 * turns eight turns into one string, so two battles are compared by plain equality. Both tests
 * move time by hand through the battle helper, so nothing happens between two calls that advance
 * it.
 */
#include "Game/Battle/GameController.h"

#include <gtest/gtest.h>

#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Tests/Support/HeadlessBattle.h"
#include "Tests/Support/ProcessEach.h"

using namespace ZazaVediv::Plonko;
using enum GameStatus;

// Everybody's place, kind and health at the beginning of the first turns, with heroes, shields and archers about.
static std::string Course(HeadlessBattle& battle, uint64_t seed) {
    std::string course;
    battle.Start(seed);
    for (int turn = 0; turn < 8; ++turn) {
        battle.RunUntil(WAITING_INPUT);
        for (const Entity enemy : battle.Game().GetGroup(GameMatcher::Enemy).GetEntities()) {
            const Index place = enemy.node().origin;
            course += std::to_string(place.x) + std::to_string(place.y) + enemy.enemy().data.type.substr(0, 2) +
                      std::to_string(enemy.health().value) + " ";
        }
        course += std::to_string(StageUtils::GetCommanderHealth()) + "\n";
        // The aim swings with the turn, from x = 0.5 on the first to 0.5 - 0.91 = -0.41 on the
        // eighth, before it is normalized.
        battle.Shoot(Engine::Vec2(0.5f - 0.13f * static_cast<float>(turn), 1).Normalized());
    }
    battle.Leave();
    battle.Run(30);
    return course;
}

PROCESS_EACH(GameControllerTest);

TEST(GameControllerTest, TheSameSeedGoesTheSameWay) {
    HeadlessBattle battle;
    PlayerUtils::GetGame().player.stageLevel = 60;
    const std::string first = Course(battle, 7);
    EXPECT_EQ(Course(battle, 7), first);
    EXPECT_NE(Course(battle, 8), first);
}

TEST(GameControllerTest, AStageIsCountedReportedAndSavedWhenTheProgramPauses) {
    HeadlessBattle battle;
    int created = 0;
    const auto listening = GameController::OnSystemsCreated.Subscribe(nullptr, [&] { ++created; });
    battle.Start(1);
    battle.Run(60);
    EXPECT_EQ(created, 1);
    EXPECT_EQ(battle.services.db.GetInt("game_index"), 1);
    // Sixty passes make one second of stage time.
    EXPECT_NEAR(StageUtils::GetStageTimeElapsed(), 1, 1e-3);
    PlayerUtils::SetCurrency(Currency::Soft, 4711, false);
    // The new amount is so far in memory only; the pause notice below is what writes it out.
    EXPECT_EQ(battle.services.db.GetString("player").find("4711"), std::string::npos);
    ZazaVediv::Framework::AppLifeCycleManager::Broadcast(ZazaVediv::Framework::LifeCycleNotice::Pause);
    EXPECT_NE(battle.services.db.GetString("player").find("4711"), std::string::npos);
}
