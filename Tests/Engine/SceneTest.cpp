/*
 * Runs the loop one frame at a time and checks when hooks, routines, tweens and queued actions
 * take their turn, and where nested objects lie. Hooks and routines append short words to the
 * shared string calls. Taken hands out what has gathered and empties it, so the next check sees
 * only the steps in between. Some things act at once, such as SetActive, DestroyNow and the first
 * part of a routine; the others need Loop::RunFrame.
 */
#include "Engine/Scene/Scene.h"

#include <gtest/gtest.h>

#include "Engine/Core/Application.h"
#include "Engine/Core/Time.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Tween.h"
#include "Tests/Support/LogWatch.h"

using namespace Engine;

namespace {

std::string calls;

// Writes down its hooks: "a.create a.enable".
struct Probe : Component {
    explicit Probe(std::string name) : name(std::move(name)) {}
    void Say(const char* what) { calls += name + "." + what + " "; }
    void OnCreate() override { Say("create"); }
    void OnEnable() override { Say("enable"); }
    void OnStart() override { Say("start"); }
    void OnFrame() override { Say("frame"); }
    void OnDisable() override { Say("disable"); }
    void OnDestroy() override { Say("destroy"); }
    std::string name;
};

class SceneTest : public testing::Test {
  protected:
    void SetUp() override {
        Loop::Reset();
        // Emptied after the reset, so that a word written by a hook during it would not reach the
        // test.
        calls.clear();
    }
    static std::string Taken() { return std::exchange(calls, {}); }
};

// The name is taken by value because a coroutine keeps its parameters in its frame; a reference
// could dangle after the first wait.
Routine Waiting(std::string name) {
    calls += name + "0 ";
    co_await Wait::NextFrame();
    calls += name + "1 ";
    // The two waits of zero cost one frame together, so "2" comes in the frame after "1".
    // EndOfFrame then goes on within that same frame.
    co_await Wait::Frames(0);
    co_await Wait::Seconds(0);
    calls += name + "2 ";
    co_await Wait::EndOfFrame();
    calls += name + "3 ";
}

Routine Immediate() {
    calls += "inner ";
    co_return;
}

Routine Nested() {
    co_await Immediate();
    calls += "between ";
    co_await Waiting("n");
    calls += "after ";
}

}  // namespace

TEST_F(SceneTest, HooksComeInOrder) {
    SceneObject& parent = SceneObject::Create("parent");
    SceneObject& child = SceneObject::Create("child", &parent);
    // Inactive objects run no hooks when they get components. Once switched on they go by the
    // tree, parent first, although b was added before a.
    parent.SetActive(false);
    child.AddComponent<Probe>("b");
    parent.AddComponent<Probe>("a");
    EXPECT_EQ(Taken(), "");
    parent.SetActive(true);
    EXPECT_EQ(Taken(), "a.create a.enable b.create b.enable ");
    Loop::RunFrame();
    EXPECT_EQ(Taken(), "a.start b.start b.frame a.frame ");  // frames in the order made
    parent.SetActive(false);
    parent.SetActive(true);
    // Switching off and on repeats neither create nor, in the next frame, start.
    EXPECT_EQ(Taken(), "a.disable b.disable a.enable b.enable ");
    // Destroy waits for the coming frame: both probes still get their OnFrame, then the objects
    // end, and only then does the reference to the child become false.
    parent.Destroy();
    const Ref<SceneObject> ref(child);
    EXPECT_TRUE(ref);
    Loop::RunFrame();
    EXPECT_EQ(Taken(), "b.frame a.frame a.disable a.destroy b.disable b.destroy ");
    EXPECT_FALSE(ref);
}

TEST_F(SceneTest, ABuiltTreeWakesWhole) {
    // Awake, the root would run its create hook before the child exists.
    SceneObject& root = SceneObject::CreateAsleep("root");
    root.AddComponent<Probe>("a");
    SceneObject::Create("child", &root).AddComponent<Probe>("b");
    EXPECT_EQ(Taken(), "");
    root.WakeUp();
    EXPECT_EQ(Taken(), "a.create a.enable b.create b.enable ");
}

TEST_F(SceneTest, AHookMayDestroyItsOwnObject) {
    struct Mortal : Component {
        void OnFrame() override {
            // The hook goes on after its own component was destroyed, and from here it touches
            // only a global. Mortal was added first, so the probe gets its start but no frame.
            Object().DestroyNow();
            calls += "gone ";
        }
    };
    SceneObject& object = SceneObject::Create("mortal");
    object.AddComponent<Mortal>();
    object.AddComponent<Probe>("p");
    Taken();
    Loop::RunFrame();
    EXPECT_EQ(Taken(), "p.start p.disable p.destroy gone ");
    Loop::RunFrame();
    EXPECT_EQ(Taken(), "");
}

TEST_F(SceneTest, AnExceptionEndsOneHookOnly) {
    struct Faulty : Component {
        void OnFrame() override { throw InvalidOperation("broken"); }
    };
    const LogWatch log;
    SceneObject& object = SceneObject::Create("object");
    object.AddComponent<Faulty>();
    object.AddComponent<Probe>("p");
    Loop::RunFrame();
    Loop::RunFrame();
    // Two frames give two entries: a hook that threw is called again, and the probe behind it
    // still gets its turn.
    EXPECT_EQ(log.Count(Log::Channel::Exception), 2);
    EXPECT_TRUE(log.Contains("OnFrame: Engine.InvalidOperation: broken"));
    // Only the end is compared, as calls still begins with the words of create and enable.
    EXPECT_TRUE(calls.ends_with("p.start p.frame p.frame ")) << calls;
}

TEST_F(SceneTest, RoutinesWaitAtLeastAFrame) {
    auto& host = SceneObject::Create("host").AddComponent<Component>();
    // Waits must end even while game time stands still.
    Time::SetScale(0);
    host.StartRoutine(Waiting("r"));
    EXPECT_EQ(Taken(), "r0 ");
    Loop::RunFrame();
    EXPECT_EQ(Taken(), "r1 ");
    Loop::RunFrame();
    EXPECT_EQ(Taken(), "r2 r3 ");

    // Awaiting Immediate costs a frame although it finishes at once, so "between" comes with the
    // next one. Waiting takes two more, and "after" follows in the same frame as n3.
    const RoutineHandle nested = host.StartRoutine(Nested());
    EXPECT_EQ(Taken(), "inner ");
    Loop::RunFrame();
    EXPECT_EQ(Taken(), "between n0 ");
    Loop::RunFrame();
    Loop::RunFrame();
    EXPECT_EQ(Taken(), "n1 n2 n3 after ");
    EXPECT_FALSE(nested.IsRunning());
}

TEST_F(SceneTest, RoutinesEndWithTheirObject) {
    SceneObject& object = SceneObject::Create("host");
    auto& host = object.AddComponent<Component>();
    host.StartRoutine(Waiting("a"));
    object.SetActive(false);
    Loop::RunFrame();
    EXPECT_EQ(Taken(), "a0 ");
    const LogWatch log;
    // An inactive host refuses the routine before its body begins, so there is no "b0", only a
    // logged error.
    EXPECT_FALSE(host.StartRoutine(Waiting("b")).IsRunning());
    EXPECT_EQ(Taken(), "");
    EXPECT_EQ(log.Count(Log::Channel::Error), 1);
}

TEST_F(SceneTest, PlacesFollowTheTree) {
    SceneObject& canvas = SceneObject::Create("canvas");
    canvas.SetLayout({.size = {1000, 2000}});
    canvas.SetLocalScale({0.01f, 0.01f, 1});
    SceneObject& corner = SceneObject::Create("corner", &canvas);
    corner.SetLayout(
        {.anchorMin = {1, 1}, .anchorMax = {1, 1}, .pivot = {1, 1}, .position = {-100, -50}, .size = {10, 20}});
    // The canvas has its origin in the middle, so its upper right corner is at 500,1000. Moved by
    // -100,-50 that is 400,950, and the scale of 0.01 makes it 4,9.5.
    EXPECT_EQ(corner.Position(), Vec3(4, 9.5f, 0));

    SceneObject& bar = SceneObject::Create("bar", &canvas);
    bar.SetLayout(
        {.anchorMin = {0, 0}, .anchorMax = {1, 0}, .pivot = {0.5f, 0}, .position = {0, 5}, .size = {-200, 40}});
    // In x the anchors span all 1000 units, and adding -200 leaves 800; in y they coincide, so 40
    // stands. The rectangle counts from the pivot in the middle of the lower edge, hence -400,0.
    EXPECT_EQ(bar.Size(), (Vec2{800, 40}));
    EXPECT_EQ(bar.LocalRect(), (Rect{-400, 0, 800, 40}));

    SceneObject& coin = SceneObject::Create("coin");
    coin.SetPosition({1, 2, 3});
    coin.SetParent(&corner, SceneObject::Keep::WorldPlace);
    EXPECT_NEAR(coin.Position().x, 1, 1e-4);
    EXPECT_NEAR(coin.Position().y, 2, 1e-4);
    // To look the same below a scale of 0.01 the coin needs 1 / 0.01 = 100.
    EXPECT_NEAR(coin.LocalScale().x, 100, 1e-3);
    coin.SetParent(&bar, SceneObject::Keep::LocalPlace);
    coin.SetPosition({-1, 0, 5});
    EXPECT_NEAR(coin.Position().x, -1, 1e-4);
    EXPECT_NEAR(coin.Position().z, 5, 1e-4);
}

TEST_F(SceneTest, TweensTakeTheirTimeAndDieWithTheirObject) {
    SceneObject& object = SceneObject::Create("object");
    std::string order;
    // At 60 frames a second 0.2 s are 12 frames of one unit each: still under way after 11, done
    // with the 12th.
    Tween::MoveLocal(object, {12, 0, 0}, 0.2f).OnComplete([&] { order += "moved"; });
    // Belongs to no object and ignores the time scale, so neither DestroyNow nor a scale of 0
    // stops it. Forth and back takes 0.2 s and two rounds 0.4 s, which is 24 frames: 12 before the
    // object goes and 12 after.
    Tween twice = Tween::Value(nullptr, 0, 1, 0.1f, [](float) {}).PingPong().Repeat(2).IgnoreTimeScale();
    Loop::RunFrame();
    EXPECT_NEAR(object.LocalPosition().x, 1, 1e-4);
    for (int i = 0; i < 10; ++i) Loop::RunFrame();
    EXPECT_EQ(order, "");
    Loop::RunFrame();
    EXPECT_EQ(order, "moved");
    EXPECT_EQ(object.LocalPosition(), Vec3(12, 0, 0));

    Tween::Call(object, 0.1f, [&] { order += " never"; });
    object.DestroyNow();
    Time::SetScale(0);
    for (int i = 0; i < 11; ++i) Loop::RunFrame();
    EXPECT_TRUE(twice.IsRunning());
    Loop::RunFrame();
    EXPECT_FALSE(twice.IsRunning());
    EXPECT_EQ(order, "moved");
}

TEST_F(SceneTest, QueuedActionsWaitForTheirFrame) {
    NextFrame([] {
        calls += "a ";
        // An action queued by a running one waits for the next frame, so even one that queues
        // itself again would let the frame end.
        NextFrame([] { calls += "late "; });
    });
    NextFrame([] { calls += "b "; });
    Loop::RunFrame();
    EXPECT_EQ(Taken(), "a b ");
    Loop::RunFrame();
    EXPECT_EQ(Taken(), "late ");
}
