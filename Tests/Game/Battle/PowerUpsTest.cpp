/*
 * Runs the lightning and meteor power-ups on a board without a screen and checks damage, timing
 * and the way back to the player's turn. A test places enemies, creates a request entity and runs
 * frames; the request is taken up in a later frame, which turns the status to POWERUP. From there
 * the tests count frames until WAITING_INPUT returns and compare the health lost with the strike
 * damage from StageUtils. Pausing, a volley launched at the same moment and leaving the battle are
 * tried as disturbances.
 */
#include <gtest/gtest.h>

#include "Game/Battle/GridUtils.h"
#include "Game/Battle/PowerUps/PowerUpCharges.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Tutorials/TutorialController.h"
#include "Game/Values/UiUtils.h"
#include "Tests/Support/PresetArmy.h"
#include "Tests/Support/TestBoard.h"

using namespace ZazaVediv::Plonko;

namespace {

struct PowerUpsTest : testing::Test {
    void CastLightning() { board.Game().CreateEntity().IsLightningStrikePowerUp(true); }
    void CastMeteors() { board.Game().CreateEntity().IsMeteorStrikePowerUp(true); }
    // How many frames pass until the player has the turn again.
    int FramesUntilTheirTurn() {
        int frames = 0;
        // The cap keeps a battle that never gives the turn back from hanging the test: it then
        // returns 1000. If the player already has the turn, the answer is 0 and no frame runs.
        while (board.Status() != GameStatus::WAITING_INPUT && frames < 1000) {
            board.Run(1);
            ++frames;
        }
        return frames;
    }
    // Holds only for enemies that were added with a health of 1000.
    int Lost(Entity enemy) { return 1000 - enemy.health().value; }

    TestBoard board;
};

}  // namespace

TEST_F(PowerUpsTest, LightningStrikesEverybodyOnceAndGivesTheTurnBack) {
    std::vector<Entity> enemies;
    for (int lane = 0; lane < 4; ++lane) enemies.push_back(board.AddEnemy({lane, 3 + lane}, 1000));
    board.Run(1);
    int enabled = 0;
    const auto connection = UiUtils::OnEnablePowerUpButtons.Subscribe(nullptr, [&] { ++enabled; });

    CastLightning();
    board.Run(1);
    EXPECT_EQ(board.Status(), GameStatus::POWERUP);
    // A blow falls every third frame, the first after twelve, and is dealt in the frame after.
    const int damage = StageUtils::GetLightningStrikeDamage();
    for (int blows = 0; blows <= 4; ++blows) {
        // The rounds end 12, 15, 18, 21 and 24 frames after the power-up began, with 0 to 4 blows
        // dealt. The sum over all enemies is compared, so the order in which they are struck does
        // not matter.
        board.Run(blows == 0 ? 12 : 3);
        int lost = 0;
        for (const Entity enemy : enemies) lost += Lost(enemy);
        EXPECT_EQ(lost, blows * damage);
    }
    for (const Entity enemy : enemies) EXPECT_EQ(Lost(enemy), damage);
    // The whole strike takes 37 frames, of which the loop above has used 12 + 4 * 3 = 24.
    EXPECT_EQ(FramesUntilTheirTurn(), 37 - 24);
    EXPECT_EQ(enabled, 1);
}

TEST_F(PowerUpsTest, AMeteorHitsTheEnemyNextToTheWallInEveryLane) {
    // The row beside the wall is height - 1. The enemy in lane 1 is the foremost of its lane but
    // stands in row 0, so being first is not enough to be hit.
    const Entity hit = board.AddEnemy({0, GridUtils::kBoard.height - 1}, 1000), behind = board.AddEnemy({0, 3}, 1000),
                 top = board.AddEnemy({1, 0}, 1000);
    const Entity boss = board.AddEnemy({3, 7}, 1000, "superstrong");
    board.Run(1);
    CastMeteors();
    board.Run(1);
    EXPECT_EQ(board.Status(), GameStatus::POWERUP);
    EXPECT_GE(FramesUntilTheirTurn(), 102);
    const int damage = StageUtils::GetMeteorStrikeDamage();
    EXPECT_EQ(Lost(hit), damage);
    EXPECT_EQ(Lost(behind), 0);
    EXPECT_EQ(Lost(top), 0);
    EXPECT_EQ(Lost(boss), 2 * damage);  // it covers two lanes
}

// The pause writes the status in place, and later writes back what it found.
TEST_F(PowerUpsTest, APauseAtAnyMomentHoldsAPowerUpAndNoMore) {
    for (const auto cast : {&PowerUpsTest::CastLightning, &PowerUpsTest::CastMeteors}) {
        // The step grows with the moment: every frame up to 20, then 22, 24 and so on to 40, then
        // 43. The early frames are tried densely without running all 200.
        for (int moment = 0; moment < 200; moment += 1 + moment / 20) {
            board.AddEnemy({0, 5}, 100000);
            (this->*cast)();
            board.Run(1 + moment);
            GameStatus& status = board.Game().gameStatus().value;
            const GameStatus before = std::exchange(status, GameStatus::PAUSED);
            board.Run(150);
            ASSERT_EQ(status, GameStatus::PAUSED) << moment;
            status = before;
            ASSERT_LT(FramesUntilTheirTurn(), 300) << moment;
            board.Run(2);
            // The next round needs a board without leftovers. The new enemy is added before a
            // frame runs, so there is a living one at any time.
            for (const Entity enemy : board.Game().GetGroup(GameMatcher::Enemy).GetEntities()) enemy.IsDead(true);
            board.AddEnemy({5, 0}, 100000);
            board.Run(1);
        }
    }
}

TEST_F(PowerUpsTest, ARequestWaitsWhenAVolleyWasLaunchedInTheSameMoment) {
    const Entity enemy = board.AddEnemy({0, 5}, 1000);
    board.Run(1);
    CastLightning();
    // No frame runs between the request and the launch, so both are pending together. The volley
    // wins, and the request has to survive until the attack is over.
    board.Launch(HeroType::Hotshot, 1, 4);
    EXPECT_EQ(board.Status(), GameStatus::PLAYER_ATTACKING);
    board.RunUntil(GameStatus::POWERUP);
    board.RunUntil(GameStatus::WAITING_INPUT);
    EXPECT_EQ(Lost(enemy), StageUtils::GetLightningStrikeDamage());
}

TEST_F(PowerUpsTest, WhoLeavesDuringAPowerUpFindsTheNextBattleUntouched) {
    for (const auto cast : {&PowerUpsTest::CastLightning, &PowerUpsTest::CastMeteors}) {
        (this->*cast)();
        // The battle is left while the power-up is still under way. Whatever it had put off would
        // fall into the next battle, where the 200 idle frames below would show it as a changed
        // status, wave or damage.
        board.Run(20);
        board.Leave();
        board.Run(3);
        GivePresetArmy(12);
        board.Start(2);
        board.Run(1);
        board.RunUntil(GameStatus::WAITING_INPUT);
        const int wave = StageUtils::GetLastWavePlayed();
        board.Run(200);
        EXPECT_EQ(board.Status(), GameStatus::WAITING_INPUT);
        EXPECT_EQ(StageUtils::GetLastWavePlayed(), wave);
        EXPECT_EQ(StageUtils::GetDamageDealt(), 0);
    }
}

TEST_F(PowerUpsTest, TheButtonsShineWhenEnemiesAreNearTheWall) {
    const auto shine = [&](int row) {
        const Entity enemy = board.AddEnemy({2, row}, 1000);
        // Replaced and not written in place, so that whatever reacts to a change of status takes
        // notice.
        board.Game().ReplaceGameStatus(GameStatus::WAITING_INPUT);
        board.Run(1);
        // The label is read only after this enemy has died and another frame has run, so it must
        // keep what was found when the turn began.
        enemy.IsDead(true);
        board.AddEnemy({5, 0}, 1000);
        board.Run(1);
        return ReadUi("powerup.highlight.status");
    };
    EXPECT_EQ(shine(7), "True");
    EXPECT_EQ(shine(6), "False");
}
