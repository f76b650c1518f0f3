/*
 * Lets stages end by a win or by the fall of the wall, and checks that the end is reported once
 * and what the player keeps of it. Begin hands out an army, starts a stage with one enemy and runs
 * to the player's turn. The status changes at once, but the report in battle.ends follows some
 * frames later, and the tests look at the time between. Tests that play several stages leave the
 * battle and run 30 frames before the next one.
 */
#include <gtest/gtest.h>

#include "Engine/Input/Input.h"
#include "Engine/Scene/Scene.h"
#include "Game/Battle/StageAnalyticsUtils.h"
#include "Game/Battle/StageEnd/ChestContent.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IReviewRequestService.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Tests/Support/HeadlessBattle.h"
#include "Tests/Support/PresetArmy.h"
#include "Tests/Support/ProcessEach.h"

using namespace ZazaVediv::Plonko;
using enum GameStatus;
using End = HeadlessBattle::End;
using Ends = std::vector<End>;

class EndStageSystemTest : public testing::Test {
  protected:
    // One last enemy, with the stage's chest or without.
    Entity Begin(int stage, bool chest = false) {
        GivePresetArmy(stage);
        battle.StartWaves({{0, 0, 1, 0, 0, 0}});
        // Has to come after StartWaves, which sets up the stage, and before the first frame, which
        // may bring the wave. True becomes 1, the number of the only wave.
        StageUtils::Stage().chestWave = chest;
        battle.RunUntil(WAITING_INPUT);
        return pool.GetGroup(GameMatcher::Enemy).GetEntities()[0];
    }
    // Tries to go on in every way there is while the stage ends.
    void Disturb(int frames) {
        // One shot for ten of the frames asked for, so Disturb(200) tries twenty times.
        for (int i = 0; i < frames; i += 10) {
            EXPECT_GE(battle.Status(), STAGE_ENDED);
            battle.Shoot({0.1f, 1});
        }
    }

    HeadlessBattle battle;
    // Refers into battle and therefore has to be declared after it.
    Pool& pool = battle.Game();
};

PROCESS_EACH(EndStageSystemTest);

TEST_F(EndStageSystemTest, TheLastEnemyWinsItOnce) {
    // In the player's turn, in the enemies' own, and with a ball.
    for (const int when : {0, 1, 2}) {
        for (const bool chest : {false, true}) {
            const Entity enemy = Begin(12, chest);
            const int chests = PlayerUtils::GetChestCount();
            if (when == 1) {
                Turn::GoTo(pool, ENEMIES_SPAWNING);
                battle.Run(1);
            }
            if (when == 2) {
                // With one point of health left, the first touch of a ball kills.
                enemy.health().value = 1;
                battle.Shoot({-0.08f, 1});
                while (battle.Status() == PLAYER_ATTACKING) battle.Run(1);
            } else {
                enemy.health().ApplyDamage(100000);
                battle.Run(1);
            }
            EXPECT_EQ(battle.Status(), STAGE_ENDED);
            // The stage has ended, but nobody has been told yet; the disturbance below falls into
            // this gap.
            EXPECT_TRUE(battle.ends.empty());
            Disturb(200);
            EXPECT_EQ(battle.ends, Ends{End::CompleteStage}) << when << chest;
            EXPECT_EQ(PlayerUtils::GetCurrentStage(), 13);
            // The flag counts as a number: one chest more if the stage had one, otherwise none.
            EXPECT_EQ(PlayerUtils::GetChestCount(), chests + chest);
            battle.Leave();
            battle.Run(30);
        }
    }
}

TEST_F(EndStageSystemTest, TheFallenWallLosesIt) {
    // The same fall of the wall is reported differently: stage 2 still counts as a tutorial, stage
    // 3 as a lost game.
    const struct {
        int stage;
        End end;
    } cases[] = {{2, End::FailTutorialLevel}, {3, End::GameOver}};
    for (const auto& [stage, end] : cases) {
        Begin(stage);
        StageUtils::DropChest(0, 5, stage);
        PlayerUtils::SetXPTo(7, false);
        // The wave noted here is the one that GetDeathWave gives back below.
        pool.commanderEntity().ReplaceHitWave(4).health().ApplyDamage(100000);
        // A shot that is still in the air ends nothing twice.
        battle.Run(1);
        EXPECT_EQ(battle.Status(), GAME_OVER);
        Disturb(120);
        EXPECT_EQ(battle.ends, Ends{end});
        EXPECT_EQ(StageUtils::GetDeathWave(), 4);
        // Who fails at the very beginning keeps neither chest nor experience.
        EXPECT_EQ(PlayerUtils::GetChestCount(), stage == 2 ? 0 : 1);
        EXPECT_EQ(PlayerUtils::GetXP(), stage == 2 ? 0 : 7);
        EXPECT_EQ(PlayerUtils::GetCurrentStage(), stage);
        battle.Leave();
        battle.Run(30);
    }
}

TEST_F(EndStageSystemTest, AWonStageCountsForWhoDoesNotWaitForItsEnd) {
    Begin(12, true).health().ApplyDamage(100000);
    // One frame is enough: stage and chest have to be saved with the win itself, not with the
    // report that comes later.
    battle.Run(1);
    // With the chest and without the stage, the player could win the chest again.
    const PlayerData saved = PlayerUtils::Load();
    EXPECT_EQ(saved.stageLevel, 13);
    ASSERT_EQ(saved.chests.size(), 1u);
    EXPECT_TRUE(saved.chests[0].hasKey);
    battle.Leave();
    Begin(13);
    // Long enough for the report of the stage that was left, which must not reach the new battle.
    battle.Run(200);
    EXPECT_TRUE(battle.ends.empty());
    EXPECT_EQ(battle.Status(), WAITING_INPUT);
}

TEST_F(EndStageSystemTest, TheReportTellsOfTheStageThatWasPlayed) {
    const Entity enemy = Begin(12);
    // The volley must not kill the enemy, since the win has to come after the frames that are
    // measured.
    enemy.health().value = 1'000'000;
    // Read before the win, which raises the player's stage from 12 to 13.
    const std::string played = std::to_string(StageUtils::GetStage());
    battle.Shoot({0, 1});
    Engine::Input::Press({500, 900});  // held, which makes the volley faster
    battle.Run(40);
    Engine::Input::Release();
    battle.Run(20);
    ASSERT_EQ(battle.Status(), PLAYER_ATTACKING);
    enemy.health().ApplyDamage(1'000'000);
    battle.Run(60);
    ASSERT_EQ(battle.ends, Ends{End::CompleteStage});

    // The 40 frames with the finger down and the 20 after it make about one second; the faster
    // volley does not count for more.
    EXPECT_NEAR(StageUtils::GetMaxAttackDuration(), 1, 0.1);
    AnalyticsUtils::SendEndEvent("success");
    const std::string& report = battle.services.analytics.events.back();
    // The space at the end keeps a level such as 12 from matching 120.
    EXPECT_TRUE(report.starts_with("endgame type=success level=" + played + " ")) << report;
    EXPECT_NE(report.find(" fast_forward=1 "), report.npos) << report;
}

TEST_F(EndStageSystemTest, ExperiencedWinnersAreAskedForAReview) {
    // Winning stage 49 brings the player to 50 but is not enough; the stage that was won counts.
    // 49 goes first, because nothing here takes the mark back.
    for (const int stage : {49, 50}) {
        Begin(stage).health().ApplyDamage(100000);
        battle.Run(60);
        EXPECT_EQ(GameServices::GetReviewRequestService().IsMarkedForReview(), stage == 50);
        battle.Leave();
        battle.Run(30);
    }
}

TEST_F(EndStageSystemTest, NothingOfABattleStays) {
    GivePresetArmy(60);
    // A reference to the live list, so the size and the objects read at the end are those after
    // the battle.
    const auto& pooled = Engine::Scene::Find("Pooled Objects")->Children();
    const size_t before = pooled.size();
    battle.Start(1);
    battle.RunUntil(WAITING_INPUT);
    battle.Shoot({0.1f, 1});
    // Leaves in the middle of the volley, when there is the most to clear away.
    battle.Run(40);
    battle.Leave();
    EXPECT_FALSE(PlayerUtils::GetGame().world);
    // Entities have to be gone at once, while the views get 180 frames for what they still show.
    for (const Pool* pool : Pools::sharedInstance().allPools()) EXPECT_EQ(pool->Count(), 0) << pool->Name();
    battle.Run(180);
    EXPECT_EQ(Engine::Scene::Find("Game Views"), nullptr);
    EXPECT_EQ(Engine::Scene::Find("Attack Lines"), nullptr);
    // Whatever was shown waits for the next battle.
    EXPECT_GE(pooled.size(), before);
    for (const auto& object : pooled) EXPECT_FALSE(object->IsActiveSelf()) << object->name;
}
