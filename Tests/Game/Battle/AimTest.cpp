/*
 * Moves a finger over a headless battle and checks the line that is shown, the direction of the
 * attack and whether letting go launches a volley. Begin has to come first, as it brings the
 * battle to the player's turn. Press and Move run two frames so that line and direction can
 * follow, while Release runs one and reads from the status whether the volley began. Places are
 * given in world units and turned into screen places by At.
 */
#include <gtest/gtest.h>

#include "Engine/Graphics/LineRenderer.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Scene/Scene.h"
#include "Game/Battle/Aim/AttackLineController.h"
#include "Game/Battle/Constants.h"
#include "Tests/Support/HeadlessBattle.h"

using namespace ZazaVediv::Plonko;
using enum GameStatus;
using Engine::Input, Engine::Vec2;

class AimTest : public testing::Test {
  protected:
    void Begin() {
        // The only enemy comes in the last column, away from the middle.
        battle.StartWaves({{0, 0, 0, 0, 0, 1}});
        battle.RunUntil(WAITING_INPUT);
        battle.Run(1);
    }
    static Vec2 At(float x, float y) { return Engine::Screen::FromWorld({x, y}); }
    void Press(Vec2 place) {
        Input::Press(place);
        battle.Run(2);
    }
    void Move(Vec2 place) {
        Input::Move(place);
        battle.Run(2);
    }
    bool Release() {
        Input::Release();
        battle.Run(1);
        return battle.Status() == PLAYER_ATTACKING;
    }
    AttackLineController& Line(int number = 0) {
        return *Entity(battle.Game().GetGroup(GameMatcher::AttackLine).GetEntities()[number]).attackLine().controller;
    }
    bool IsLineSeen() { return Line().Object().IsActive(); }

    HeadlessBattle battle;
};

TEST_F(AimTest, TheLineEndsWhereABallWouldTouch) {
    Begin();
    Press(At(0, 5));
    ASSERT_TRUE(IsLineSeen());
    const std::vector<Vec2>& points = Line().line->points;
    // The line starts at -11.38 + 2.5 = -8.88, which is where the 8.88 in the slopes below comes
    // from.
    EXPECT_EQ(points[0], Vec2(0, -11.38f + 2.5f));
    // The mark at the end sits at 11.6 - 0.555 = 11.045, and the line stops as much again below
    // it, at 10.49.
    EXPECT_NEAR(Line().lineEnd->Position().y, 11.6 - 0.555, 1e-3);
    EXPECT_NEAR(points[1].y, 11.6 - 2 * 0.555, 1e-3);
    // The mean of the last five places, so the aim lags behind the finger.
    Move(At(5, 5));
    const float first = battle.Game().gameData().attackDirection.x;
    // Five more places push the first one out of the mean. The finger shifts by 0.01 in between,
    // which changes the slope by less than 0.0003 and so stays within the tolerance.
    for (int i = 0; i < 5; ++i) Move(At(5, 5 + 0.01f * static_cast<float>(i % 2)));
    const Engine::Vec3 direction = battle.Game().gameData().attackDirection;
    EXPECT_LT(first, direction.x);
    EXPECT_NEAR(direction.x / direction.y, 5 / (5 + 8.88), 2e-3);
    // The depth of the figure below the camera takes a little of its length.
    EXPECT_LT(direction.XY().Length(), 1);
    EXPECT_GT(direction.XY().Length(), 0.999f);
    EXPECT_TRUE(Release());
    EXPECT_FALSE(IsLineSeen());
}

TEST_F(AimTest, TheAimGetsToWhereTheFingerRests) {
    Begin();
    // At one stroke: up from the figure, then across the board.
    Press(At(0, -9));
    for (const float x : {4, -4}) {
        // One move and then ten frames at rest: the mean has to go on taking in the resting place,
        // or the direction would stay between the old and the new one. The slopes to reach are 4 /
        // 12.88, about 0.31, and its negative.
        Input::Move(At(x, 4));
        battle.Run(10);
        EXPECT_TRUE(IsLineSeen());
        const Engine::Vec3 direction = battle.Game().gameData().attackDirection;
        EXPECT_NEAR(direction.x / direction.y, x / (4 + 8.88), 2e-3);
    }
}

TEST_F(AimTest, OnlyAReleaseOverTheBoardLaunches) {
    Begin();
    Press(At(0, 0));
    EXPECT_TRUE(IsLineSeen());
    // -9 lies below the start of the line at -8.88, so there is nothing to aim at and letting go
    // has no effect.
    Move(At(0, -9));
    EXPECT_FALSE(IsLineSeen());
    EXPECT_FALSE(Release());

    // The other way round, a press below the board becomes an aim once the finger gets onto it.
    Press(At(0, -9));
    Move(At(1, 0));
    Move(At(1, 1));
    EXPECT_TRUE(IsLineSeen());
    EXPECT_TRUE(Release());
}

TEST_F(AimTest, QuickFingersLaunchWhereTheyWere) {
    for (const Vec2 from : {At(3, 3), At(0, -9)}) {
        Begin();
        // No frame runs before Release, so the one frame there has to handle press, move and
        // release together. The direction must be that of the last place, 3 / 11.88, even when the
        // press was off the board.
        Input::Press(from);
        Input::Move(At(3, 3));  // all within one frame
        EXPECT_TRUE(Release());
        const Engine::Vec3 direction = battle.Game().gameData().attackDirection;
        EXPECT_NEAR(direction.x / direction.y, 3 / (3 + 8.88), 2e-3);
        EXPECT_FALSE(IsLineSeen());
        battle.Leave();
    }
}

TEST_F(AimTest, APressBeforeTheTurnAimsAsSoonAsItComes) {
    Begin();
    battle.Shoot({0, 1});
    battle.RunUntil(ENEMIES_ADVANCING);
    // The finger stays down from here until the turn comes and does not move again.
    Press(At(3, 3));
    EXPECT_FALSE(IsLineSeen());
    battle.RunUntil(WAITING_INPUT);
    battle.Run(2);
    EXPECT_TRUE(IsLineSeen());
    EXPECT_TRUE(Release());
}

TEST_F(AimTest, AFingerThatHurriedTheVolleyAimsOnceItMoves) {
    Begin();
    // The round without a move launches nothing, so the battle still waits for input when the next
    // round shoots.
    for (const bool moves : {false, true}) {
        battle.Shoot({0, 1});
        Press(At(3, 3));
        battle.RunUntil(WAITING_INPUT);
        battle.Run(2);
        EXPECT_FALSE(IsLineSeen());
        if (moves) Move(At(-3, 3));
        EXPECT_EQ(IsLineSeen(), moves);
        EXPECT_EQ(Release(), moves);
    }
}

TEST_F(AimTest, WhoMissesAButtonAboveTheBoardLaunchesNothing) {
    Begin();
    Press(At(1, 11.7f));
    // The finger slips by half a unit and stays above the board's upper edge at 11.6, which must
    // not count as aiming.
    Move(At(1.5f, 11.8f));
    EXPECT_FALSE(IsLineSeen());
    EXPECT_FALSE(Release());
    // An aim may begin there all the same.
    Press(At(1, 11.7f));
    Move(At(3, 8));
    EXPECT_TRUE(IsLineSeen());
    EXPECT_TRUE(Release());
}

// An arrow may still be in the air while the player aims.
TEST_F(AimTest, TheLineGoesWithTheWall) {
    Begin();
    Press(At(0, 5));
    ASSERT_TRUE(IsLineSeen());
    battle.Game().commanderEntity().health().ApplyDamage(100000);
    battle.Run(3);
    // Compared by order, as the battle may already have gone on from STAGE_ENDED to a later
    // status.
    EXPECT_GE(battle.Status(), STAGE_ENDED);
    EXPECT_FALSE(IsLineSeen());
}

TEST_F(AimTest, MorePiecesShowTheBounces) {
    // A global setting: set before the battle begins and put back at the end, because other tests
    // expect a single piece.
    Constants::ATTACK_LINE_COUNT = 3;
    Begin();
    Press(At(7, -4));
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(Line(i).Object().IsActive());
    // From wall to wall, always upwards.
    EXPECT_GT(Line(0).lineEnd->Position().x, 5.6f);
    EXPECT_LT(Line(1).lineEnd->Position().x, -5.6f);
    EXPECT_GT(Line(2).lineEnd->Position().y, Line(1).lineEnd->Position().y);
    Constants::ATTACK_LINE_COUNT = 1;
}
