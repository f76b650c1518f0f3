/*
 * Flies whole volleys through a headless battle and checks launching, bouncing, calling back,
 * speeding up and the offer to end an attack. Begin prepares a board whose enemies stand still,
 * and then replaces the commander's units; Shoot launches them, and running frames moves them
 * until the status leaves PLAYER_ATTACKING. Tests that need a ball in a certain place set its
 * position between frames. Two tests of Bounce work on bare engine objects without a battle.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "Engine/Input/Input.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Battle/Volley/Bounce.h"
#include "Game/Battle/Volley/FastForward.h"
#include "Game/Battle/Volley/Recall.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Player/HeroUnitData.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/UnitFactory.h"
#include "Tests/Support/HeadlessBattle.h"

using namespace ZazaVediv::Plonko;
using enum GameStatus;
using Engine::Input, Engine::Vec2;

class VolleyTest : public testing::Test {
  protected:
    // A few balls, and enemies that no volley kills and that never move on: one in the upper left corner.
    void Begin(int frontline = 3, int backside = 2, int wellTier = 0, std::vector<int> wave = {1, 0, 0, 0, 0, 0}) {
        CommanderData& commander = PlayerUtils::GetGame().player.commander;
        commander.magicWell.currentTier = wellTier;
        // A hundred waves of which only the first has enemies, so no test reaches the end of the
        // stage by itself.
        std::vector<std::vector<int>> waves(100, std::vector<int>(6));
        waves[0] = std::move(wave);
        battle.StartWaves(std::move(waves));
        battle.RunUntil(WAITING_INPUT);
        // Without speed the enemies keep their places from volley to volley, and tests may move
        // them by hand. This needs the first wave to be on the board, hence the wait before it.
        for (const Entity enemy : Enemies()) enemy.ReplaceSpeed(0).health().value = 1000000;
        // The units are exchanged only now, when the player has the turn and nothing has been
        // launched.
        commander.units.clear();
        commander.units.insert(commander.units.end(), frontline, UnitFactory::CreateUnit(UnitType::Frontline, 3));
        commander.units.insert(commander.units.end(), backside, UnitFactory::CreateUnit(UnitType::Backside, 5));
    }
    Engine::EntityList Enemies() { return pool.GetGroup(GameMatcher::Enemy).GetEntities(); }
    Entity Enemy() { return Enemies()[0]; }
    std::vector<Entity> Units() {
        const auto list = Recall::Units(pool);
        return {list.begin(), list.end()};
    }
    // With no ball in flight at() throws, which fails the test instead of reading past the end.
    float Speed() { return Units().at(0).view().controller->Body().Velocity().Length(); }

    // The only ball flies on in the middle of the board.
    void KeepFlying(int frames) {
        for (int i = 0; i < frames; ++i) {
            // Set back before every frame, the ball reaches neither a wall nor an enemy nor the
            // bottom. Its velocity is left alone.
            Units().at(0).view().controller->SetPosition({0, 1, 13});
            battle.Run(1);
        }
    }

    void CheckPlaces() {
        for (const Entity unit : Units()) {
            const ViewController& view = *unit.view().controller;
            // A trigger passes through things instead of bouncing, so the limits below do not bind
            // such a ball.
            if (view.Collider().isTrigger) continue;
            const Vec2 place = view.Position().XY();
            // The board is checked at both sides and at the top, with a little room for rounding.
            // There is no lower limit, because balls come back that way.
            ASSERT_LE(std::abs(place.x), 5.7001f);
            ASSERT_LE(place.y, 11.6f - 0.5549f);
            for (const Entity enemy : Enemies()) {
                ASSERT_FALSE(enemy.view().controller->Collider().Bounds().Contains(place));
            }
        }
    }

    HeadlessBattle battle;
    // Bound to the battle, so it has to be declared after it.
    Pool& pool = battle.Game();
};

TEST_F(VolleyTest, HeroesKeepAPlaceFree) {
    Begin(3, 2, 4);  // one hero for each row
    battle.Shoot({0, 1});
    const Vec2 direction = pool.gameData().attackDirection.XY();
    std::string column;
    for (const Entity unit : Units()) {
        // Measures the distance from the launch place in gaps of 2.3. Taking off 0.25 before
        // rounding lets a ball count for place k from k - 0.25 up to k + 0.75: 2.2 becomes 1.95
        // and rounds to 2.
        const float place = (battle.LaunchPlace() - unit.position().value.XY()).Length() / (2.3f * direction.Length());
        column += unit.prefab().name + " " + std::to_string(std::lround(place - 0.25f)) +
                  (unit.isLastUnit() ? "!" : "") + ", ";
    }
    // The five units stand in places 2 to 6. Places 1 and 7 stay free beside the heroes, and the
    // exclamation mark shows that only the hindmost is the last unit.
    EXPECT_EQ(column, "Juggernaut 0, Unit 2, Unit 3, Unit 4, Unit 5, Unit 6, PoisonIvy 8!, ");
    EXPECT_EQ(StageUtils::GetAttackCount(), 1);
    EXPECT_EQ(StageUtils::GetUsedHeroes().size(), 2u);
}

TEST_F(VolleyTest, BallsComeBackAndTheNextVolleyStartsWhereTheFirstOneDid) {
    Begin();
    battle.Shoot(Vec2(0.3f, 1).Normalized());
    EXPECT_EQ(battle.Status(), PLAYER_ATTACKING);
    EXPECT_EQ(Units().size(), 5u);
    battle.Run(2);
    EXPECT_NEAR(Speed(), 18, 0.1);
    battle.RunUntil(WAITING_INPUT);
    EXPECT_TRUE(Units().empty());
    const float back = pool.indicatorPosition().value.x;
    // Without this, two values that were never set would pass the comparison below as equal zeros.
    EXPECT_NE(back, 0);
    EXPECT_EQ(battle.LaunchPlace().x, back);
}

TEST_F(VolleyTest, NobodyToLaunchIsNoEndlessAttack) {
    // No ball exists whose return could end the attack, so it has to end without one.
    Begin(0, 0);
    battle.Shoot({0, 1});
    battle.RunUntil(ENEMIES_ADVANCING);
    battle.RunUntil(WAITING_INPUT);
}

TEST_F(VolleyTest, ASwipeDownCallsBack) {
    Begin();
    battle.Shoot({0, 1});
    battle.Run(30);
    // To the side, upwards, and from the very top: no.
    for (const auto& [from, to] :
         {std::pair{Vec2{200, 900}, Vec2{800, 800}}, {{500, 500}, {500, 900}}, {{500, 1800}, {500, 1200}}}) {
        // The first swipe goes 600 across but only 100 down, the second goes up, and the third
        // goes 600 down but starts too high.
        Input::Press(from);
        battle.Run(1);
        Input::Move(to);
        Input::Release();
        battle.Run(2);
        EXPECT_EQ(battle.Status(), PLAYER_ATTACKING);
    }
    // Nor one that closed a text over the board.
    const Engine::Finger onText{{500, 700}, {500, 1200}, {0, -500}, true};
    // This swipe is put straight into the input pool instead of being made with Input.
    Pools::sharedInstance().input->CreateEntity().AddFingerSwipe(onText).IsInputDestroy(true);
    battle.Run(2);
    EXPECT_EQ(StageUtils::GetCancelAttackUsed(), 0);
    battle.CallBack();
    battle.Run(2);
    EXPECT_TRUE(Units().empty());
    EXPECT_EQ(StageUtils::GetCancelAttackUsed(), 1);
    battle.RunUntil(WAITING_INPUT);
}

TEST_F(VolleyTest, AnEmptyBoardEndsTheAttack) {
    // Forty balls make a column long enough that the first one can clear the board while others
    // still wait.
    Begin(20, 20);
    Enemy().health().value = 1;
    battle.Shoot((Enemy().view().controller->Position().XY() - battle.LaunchPlace()).Normalized());
    // Kept as a handle, because Enemy() takes the first of a group that will soon be empty. The
    // handle turns false once the entity is gone.
    const Entity enemy = Enemy();
    while (enemy) battle.Run(1);
    battle.Run(1);
    // Most of the column had not even come up.
    EXPECT_TRUE(Units().empty());
}

TEST_F(VolleyTest, AHeldFingerAndTimeSpeedItUp) {
    Begin(1, 0);
    Input::Press({500, 900});  // held since before the attack: no matter
    battle.Run(40);
    // Letting go launches the ball. The 40 frames held before are more than the 31 that speed it
    // up below, but they must not count.
    Input::Release();
    battle.Run(1);
    ASSERT_EQ(battle.Status(), PLAYER_ATTACKING);
    battle.Run(2);
    // The plain speed, against which all later ones are measured.
    const float speed = Speed();
    Input::Press({500, 900});
    battle.Run(31);
    EXPECT_NEAR(Speed() / speed, 1.5, 0.01);
    Input::Release();
    battle.Run(1);
    EXPECT_NEAR(Speed() / speed, 1, 0.01);
    // Kept on the board for five seconds.
    while (Units().size() == 1 && StageUtils::GetStageTimeElapsed() < 30) {
        ViewController& view = *Units()[0].view().controller;
        // Lifted back above the middle whenever it sinks below, the ball cannot come home and end
        // the attack.
        if (view.Position().y < 0) view.SetPosition({0, 1, 13});
        // 1.6 lies between the plain speed and the 1.7 expected below, so the loop ends soon after
        // the change. If none comes, the stage time ends it and the check fails.
        if (Speed() / speed > 1.6f) break;
        battle.Run(1);
    }
    EXPECT_NEAR(Speed() / speed, 1.7, 0.05);
}

TEST_F(VolleyTest, WithoutAHitTheAttackMayBeEnded) {
    Begin(1, 0);
    battle.Shoot({0, 1});
    battle.Run(1);
    KeepFlying(200);
    EXPECT_EQ(ReadUi("endAttack.status"), "False");
    // The offer is still missing after 200 frames and has to be there after 270.
    KeepFlying(70);
    EXPECT_EQ(ReadUi("endAttack.status"), "True");
    // Damage done by hand stands for a hit, since the ball itself is kept away from the enemy. It
    // must take the offer back within eight frames.
    Enemy().health().ApplyDamage(1);
    KeepFlying(8);
    EXPECT_EQ(ReadUi("endAttack.status"), "False");
}

TEST_F(VolleyTest, AVeryLongAttackMayBeEndedThoughItHits) {
    Begin(1, 0);
    // The second attack shows that the time is counted anew and not carried over from the first.
    for (int attack = 0; attack < 2; ++attack) {
        battle.Shoot({0, 1});
        battle.Run(1);
        for (int second = 1; second <= 22; ++second) {
            // A hit every second rules out the offer for attacks without hits, so only the length
            // of the attack can bring this one.
            Enemy().health().ApplyDamage(1);
            KeepFlying(60);
            // Looks only at second 19, when it is still too early; after 22 seconds the offer must
            // be there.
            EXPECT_TRUE(second != 19 || ReadUi("endAttack.status") == "False");
        }
        EXPECT_EQ(ReadUi("endAttack.status"), "True");
        battle.CallBack();
        battle.RunUntil(WAITING_INPUT);
        battle.Run(1);
        EXPECT_EQ(ReadUi("endAttack.status"), "False");
    }
}

TEST_F(VolleyTest, AShieldHoldsFromBelow) {
    Begin(1, 0);
    Enemy().IsShield(true);
    ViewController& enemy = *Enemy().view().controller;
    battle.Shoot({0, 1});
    battle.Run(30);
    const int health = Enemy().health().value, damage = Units()[0].damage().value;
    // Places the ball at the offset from the enemy and sends it straight at its centre. At 18
    // units a second, eight frames cover 2.4, enough for the distance of 2. The sounds are cleared
    // first, so the first one left belongs to this hit.
    const auto hitFrom = [&](Vec2 offset) {
        ViewController& ball = *Units()[0].view().controller;
        ball.SetPosition(enemy.Position() + Engine::Vec3(offset));
        ball.Body().SetVelocity(-offset.Normalized() * 18);
        battle.services.audio.effects.clear();
        battle.Run(8);
        return battle.services.audio.effects.at(0);
    };
    EXPECT_EQ(hitFrom({0, -2}), "shieldhit");
    EXPECT_EQ(Enemy().health().value, health);
    EXPECT_EQ(hitFrom({2, 0}), "enemyhit");
    EXPECT_EQ(Enemy().health().value, health - damage);
}

// A ball that flies too flat gets 1 added to its upward or downward speed, and the sideways speed
// shrinks so that the whole stays the same. From {10, 0.52} the height becomes 1.52, which leaves
// 100 - 1.04 - 1 under the root. Where that would be negative, as for {0.5, 0}, the sideways speed
// becomes 0.
TEST(BounceTest, FlatBallsGetAPush) {
    const struct {
        Vec2 before, after;
    } cases[] = {
        {{10, 0.52f}, {std::sqrt(100 - 1.04f - 1), 1.52f}},
        {{-10, -0.5f}, {-std::sqrt(100 + 1.0f - 1), -1.5f}},
        {{10, 0.81f}, {10, 0.81f}},  // 4.6 degrees
        {{0.5f, 0}, {0, 1}},         // too slow to give anything
        {{0, 0}, {0, 1}},
    };
    for (const auto& [before, after] : cases) {
        Engine::Body body;
        body.SetVelocity(before);
        Bounce::CorrectFlat(body);
        EXPECT_NEAR(body.Velocity().x, after.x, 1e-5);
        EXPECT_NEAR(body.Velocity().y, after.y, 1e-5);
    }
}

// Who flies in from beside a wall is not thrown back before he has come.
TEST(BounceTest, SideWallsCountOnTheBoardOnly) {
    Engine::Loop::Reset();
    Engine::SceneObject &wall = Engine::SceneObject::Create("wall"), &hero = Engine::SceneObject::Create("hero");
    // The tag tells which side the wall is on; the collider alone does not.
    wall.tag = "LeftWall";
    const auto& side = wall.AddComponent<Engine::Collider>();
    auto& body = hero.AddComponent<Engine::Body>();
    for (const auto& [height, after] : {std::pair{-11.0f, -10.0f}, {0.0f, 10.0f}}) {
        hero.SetPosition({0, height});
        // Set anew for each height, because the reflection changes it. At -11 the ball is still
        // below the board and keeps its -10; at 0 it is turned round to 10.
        body.SetVelocity({-10, 5});
        Bounce::ReflectOff(side, body);
        EXPECT_EQ(body.Velocity().x, after);
    }
}

// Whole columns at every angle, from everywhere, at every speed-up: no ball leaves the board or gets into an enemy, and
// all come back.
TEST_F(VolleyTest, NoBallIsLost) {
    Begin(20, 20, 0, {1, 1, 1, 1, 0, 0});
    const Engine::Vec3 places[] = {{-5, 10.5f}, {-1, 6}, {1.1f, 6.1f}, {5.2f, -3}};
    for (size_t i = 0; i < 4; ++i) Entity(Enemies()[i]).view().controller->SetPosition(places[i]);
    constexpr int kVolleys = 40;
    for (int i = 0; i < kVolleys; ++i) {
        battle.RunUntil(WAITING_INPUT);
        // Eight launch places from -5.6999 to 5.6999, just inside the side limits that CheckPlaces
        // allows.
        Pools::sharedInstance().common->magePosition().position.x = -5.6999f + 11.3998f * static_cast<float>(i % 8) / 7;
        // The angles run evenly from 1 degree for the first volley to 179 for the last, nearly
        // flat at both ends.
        const float angle = Engine::Radians(1 + 178.0f * static_cast<float>(i) / (kVolleys - 1));
        battle.Shoot({std::cos(angle), std::sin(angle)});
        int frames = 0;
        for (; battle.Status() == PLAYER_ATTACKING && frames < 3000; ++frames) {
            // Every second volley is sped up after 60 frames, since faster balls cover more ground
            // in one frame and could slip past an edge.
            if (frames == 60 && i % 2) SpeedUp(pool, 1.5f);
            battle.Run(1);
            CheckPlaces();
        }
        // A ball that never comes back would keep the attack going for ever; the cap turns that
        // into a failure which names the angle.
        ASSERT_LT(frames, 3000) << "at " << Engine::Degrees(angle);
    }
}
