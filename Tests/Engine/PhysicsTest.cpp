/*
 * Runs the loop frame by frame and checks how balls move, bounce and report what they meet. The
 * helpers build walls and balls with a Witness on each, which writes every meeting into one shared
 * string, so that a test can compare both the events and their order. At full speed a frame lasts
 * 1/60 second: a ball with a speed of 18 moves 0.3 in it, and most distances below are chosen by
 * that.
 */
#include "Engine/Physics/Physics.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Scene/SceneObject.h"

using namespace Engine;

namespace {

// Shared by all witnesses, since the order of calls across objects matters. It outlives a test, so
// SetUp clears it.
std::string hits;

// Writes down whom its object meets: "a|b " for a bounce, "a(b) " for a trigger.
struct Witness : Component {
    void OnContact(const Contact& contact) override {
        hits += Object().name + "|" + contact.other.Object().name + " ";
        contacts.push_back(contact);
        // Read during the call, to show that a ball already has its new velocity when it is told.
        // Walls have no body.
        if (const Body* body = Object().Get<Body>()) velocity = body->Velocity();
    }
    void OnTrigger(Collider& other) override { hits += Object().name + "(" + other.Object().name + ") "; }

    std::vector<Contact> contacts;
    Vec2 velocity;  // as seen in the call
};

class PhysicsTest : public testing::Test {
  protected:
    void SetUp() override {
        Loop::Reset();
        // Only these pairs meet. Balls pass through each other, and a layer named in no pair, such
        // as "Elsewhere", meets nothing.
        Physics::SetLayers({{"Ball", "Wall"}, {"Monster", "Ball"}});
        hits.clear();
    }
    static std::string Taken() { return std::exchange(hits, {}); }
    static void Run(int frames) {
        for (int i = 0; i < frames; ++i) Loop::RunFrame();
    }

    static SceneObject& Make(std::string name, std::string layer, Vec3 position) {
        SceneObject& object = SceneObject::Create(std::move(name));
        object.layer = std::move(layer);
        object.SetPosition(position);
        return object;
    }
    // The collider gets no radius here, so the box takes its extent from the object's size, with
    // the position as its centre.
    static SceneObject& Box(std::string name, Vec2 position, Vec2 size, std::string layer = "Wall") {
        SceneObject& box = Make(std::move(name), std::move(layer), Vec3(position));
        box.SetSize(size);
        box.AddComponent<Collider>();
        box.AddComponent<Witness>();
        return box;
    }
    static SceneObject& Ball(std::string name, Vec2 position, Vec2 velocity, float radius = 0.5f) {
        // The depth of 13 lets a test see that movement leaves z alone.
        SceneObject& ball = Make(std::move(name), "Ball", Vec3(position, 13));
        ball.AddComponent<Body>().SetVelocity(velocity);
        ball.AddComponent<Collider>().radius = radius;
        ball.AddComponent<Witness>();
        return ball;
    }
};

}  // namespace

TEST_F(PhysicsTest, AForceActsInOneStep) {
    SceneObject& ball = Ball("ball", {0, 0}, {});
    Body& body = *ball.Get<Body>();
    body.mass = 5.0f / 6;
    // Both forces add up to 900. Divided by the mass of 5/6 that is 1080, and over 1/60 second it
    // gives a speed of 18.
    body.AddForce({600, 0});
    body.AddForce({300, 0});
    // While time stands still nothing moves, and the forces wait for the first step that does.
    Time::SetScale(0);
    Run(3);
    EXPECT_EQ(ball.Position(), Vec3(0, 0, 13));
    Time::SetScale(0.5f);
    Run(1);
    // The force acts with its full 1/60 second even at half speed; only the way is halved, from
    // 0.3 to 0.15.
    EXPECT_NEAR(body.Velocity().x, 18, 1e-5);
    EXPECT_NEAR(ball.Position().x, 0.15, 1e-5);
    Time::SetScale(1);
    Run(10);
    EXPECT_NEAR(body.Velocity().x, 18, 1e-5);
    // The force is used up: ten more frames of 0.3 at an unchanged speed give 0.15 + 3.
    EXPECT_NEAR(ball.Position().x, 3.15, 1e-5);

    ball.SetPosition({-50, 1, 7});
    Run(1);
    // A ball that is put elsewhere goes on from there with the velocity it had, -50 + 0.3.
    EXPECT_NEAR(ball.Position().x, -49.7, 1e-5);
    EXPECT_EQ(ball.Position().z, 7);

    // A ball that comes back from a pool brings nothing along.
    body.AddForce({0, -1000});
    ball.SetActive(false);
    ball.SetActive(true);
    Run(1);
    EXPECT_EQ(body.Velocity(), Vec2());
}

TEST_F(PhysicsTest, BothSidesLearnOfABounceAfterTheStep) {
    SceneObject& parent = SceneObject::Create("parent");
    parent.SetLocalPosition({1.1f, 0, 0});
    parent.SetLocalScale({1.3f, 1.3f, 1});
    SceneObject& wall = Box("wall", {}, {1.9f, 1.9f});
    // Keeps its local place, so the parent moves and scales it: 1.9 * 1.3 = 2.47 wide around 1.1,
    // which puts its left side at -0.135.
    wall.SetParent(&parent, SceneObject::Keep::LocalPlace);
    SceneObject& ball = Ball("ball", {-2, 0.3f}, {18, 0.01f});
    // The ball's centre may come to -0.635, a way of 1.365 from -2. At 0.3 a frame it gets there
    // in the fifth.
    Run(6);
    EXPECT_EQ(Taken(), "ball|wall wall|ball ");
    const Witness& witness = *ball.Get<Witness>();
    EXPECT_EQ(witness.velocity, Vec2(-18, 0.01f));
    EXPECT_EQ(witness.contacts.front().normal, Vec2(-1, 0));
    // Exactly on the left side, and on no other.
    const Rect bounds = wall.Get<Collider>()->Bounds();
    EXPECT_EQ(witness.contacts.front().point.x, bounds.Min().x);
    EXPECT_NEAR(witness.contacts.front().point.y, 0.3f, 1e-3);
    EXPECT_EQ(wall.Get<Witness>()->contacts.front().point, witness.contacts.front().point);
    // On its way back the ball must not meet the same wall again.
    Run(20);
    EXPECT_EQ(Taken(), "");
}

TEST_F(PhysicsTest, FlatBallsLeaveTheTopWall) {
    Box("top", {0, 12}, {100, 2});
    // The wall begins at y = 11 and the ball's upper edge is 0.0001 below it. It rises 0.0005 a
    // frame, so it hits in the first step while flying almost along the wall.
    SceneObject& ball = Ball("ball", {-20, 10.4999f}, {18, 0.03f});
    Run(60);
    EXPECT_EQ(Taken(), "ball|top top|ball ");
    EXPECT_EQ(ball.Get<Body>()->Velocity(), Vec2(18, -0.03f));
    // Of the 0.03 travelled in a second, 0.0001 leads up to 10.5 and the other 0.0299 back down.
    EXPECT_NEAR(ball.Position().y, 10.4701, 1e-3);
}

TEST_F(PhysicsTest, ContactsComeInTheOrderSwitchedOn) {
    SceneObject& late = Ball("late", {}, {});
    late.SetActive(false);
    Box("b1", {3, 0}, {1, 1}, "Monster");
    Ball("x", {2, 0}, {18, 0});
    Box("b2", {0.5f, 0}, {1, 1});
    SceneObject& ghost = Box("ghost", {3, 0}, {9, 9}, "Elsewhere");
    late.SetPosition({1.7f, 0, 0});
    late.Get<Body>()->SetVelocity({-18, 0});
    late.SetActive(true);
    // Made first, but switched on last, as objects are that were used before; layers that don't meet pass unnoticed.
    Run(1);
    // Both balls hit in the same step: x already touches b1, and late has 0.2 to go of its 0.3.
    // They overlap each other and the ghost as well, without a word.
    EXPECT_EQ(Taken(), "x|b1 b1|x late|b2 b2|late ");
    EXPECT_TRUE(ghost.Get<Witness>()->contacts.empty());
}

TEST_F(PhysicsTest, ABallMayTurnSolidInsideAWall) {
    // Its near side is at 6.2 and the ball reaches 6.5, so they overlap by 0.3. At a speed of 1,
    // twelve frames make only 0.2, so the ball is still inside at every switch below.
    Box("wall", {7.2f, 0}, {2, 9});
    const struct {
        const char* what;
        float speed, after;
    } cases[] = {{"on its way out of the wall", -1, -1}, {"on its way in", 1, -1}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        SceneObject& ball = Ball("ball", {6, 0}, {each.speed, 0});
        Collider& collider = *ball.Get<Collider>();
        collider.isTrigger = true;
        Run(3);
        // Three frames inside bring one report, on entering, not one for each frame.
        EXPECT_EQ(Taken(), "ball(wall) wall(ball) ");
        EXPECT_EQ(ball.Get<Body>()->Velocity().x, each.speed);
        // Turning solid makes the overlap a new meeting. A ball on its way out keeps its
        // direction, and one on its way in is turned back.
        collider.isTrigger = false;
        Run(3);
        EXPECT_EQ(Taken(), "ball|wall wall|ball ");
        EXPECT_EQ(ball.Get<Body>()->Velocity().x, each.after);
        collider.isTrigger = true;
        Run(3);
        EXPECT_EQ(Taken(), "ball(wall) wall(ball) ");
        // As when a pool takes it back and hands it out again.
        ball.SetActive(false);
        ball.SetActive(true);
        Run(3);
        EXPECT_EQ(Taken(), "ball(wall) wall(ball) ");
        collider.SetEnabled(false);
        ball.SetPosition({0, 0, 0});
        ball.Get<Body>()->SetVelocity({600, 0});
        Run(2);
        EXPECT_EQ(Taken(), "");
        // Without its collider the ball flies through the wall, 10 in each of the two frames.
        EXPECT_NEAR(ball.Position().x, 20, 1e-4);
        // Gone at once, so that the next case starts with the wall alone.
        ball.DestroyNow();
    }
}

TEST_F(PhysicsTest, AContactMayEndTheBall) {
    struct Hunter : Component {
        void OnContact(const Contact& contact) override { contact.other.Object().DestroyNow(); }
    };
    // The witness was added before the hunter, so it still writes down the contact before the ball
    // is destroyed.
    Box("a", {2, 0}, {1, 9}).AddComponent<Hunter>();
    Box("b", {0, 2}, {9, 1});
    // The ball has 0.1 to go to either wall and would hit both in one step. After the first
    // contact it no longer exists, so b must hear nothing.
    Ball("ball", {0.9f, 0.9f}, {18, 18});
    Run(2);
    EXPECT_EQ(Taken(), "ball|a a|ball ");
}

TEST_F(PhysicsTest, ACastSeesWhereTheBallWillHit) {
    Box("left", {-7.2f, 0}, {2, 60});
    Box("right", {7.2f, 0}, {2, 60});
    Box("top", {0, 12.6f}, {16, 2});
    Box("floor", {0, -13}, {16, 2});
    // Three columns and three rows, the last one short of a monster: i = 7 stands at x = 0.06, y =
    // 3.
    for (int i = 0; i < 8; ++i) {
        Box("monster", {4.06f * static_cast<float>(i % 3) - 4, 9 - 3 * static_cast<float>(i / 3)}, {1.9f, 1.9f},
            "Monster");
    }
    // Lies across the way up from -8, but in a layer that balls don't meet, so it may stop neither
    // the cast nor the ball.
    Box("unseen", {0, -5}, {9, 1}, "Elsewhere");
    SceneObject& ball = Ball("ball", {}, {}, 0.555f);
    Witness& witness = *ball.Get<Witness>();
    Random random(5);
    for (int i = 0; i < 300; ++i) {
        const Vec2 from{random.Float(-5, 5), -8};
        const Vec2 way{random.Float(-1, 1), random.Float(-0.2f, 1)};
        // The cast is asked first, with a way of any length; the ball then flies the same way at
        // full speed and must meet the same collider at the same place.
        const auto expected = Physics::Cast(from, way, 0.555f, "Ball");
        ASSERT_TRUE(expected);

        ball.SetPosition(Vec3(from));
        ball.Get<Body>()->SetVelocity(way.Normalized() * 18);
        witness.contacts.clear();
        // 200 frames cover 60 units, more than any straight way through the closed room, so the
        // limit only ends a flight that hits nothing.
        for (int frame = 0; frame < 200 && witness.contacts.empty(); ++frame) Run(1);
        // In a corner one step may bring two contacts.
        EXPECT_TRUE(std::ranges::any_of(witness.contacts,
                                        [&](const Contact& contact) {
                                            return &contact.other == &expected->other &&
                                                   (contact.center - expected->center).Length() < 1e-3f &&
                                                   (contact.normal - expected->normal).Length() < 1e-3f;
                                        }))
            << "cast " << i;
    }
    // Starts above the top wall and leads away from everything, so there is nothing to hit.
    EXPECT_FALSE(Physics::Cast({0, 30}, {0, 1}, 0.5f, "Ball"));
}
