/*
 * Pins down the order in which one frame runs its parts. Probes, handlers, a routine, a tween and
 * a queued call each add a word to one shared string. The test arranges that all of them fall due
 * in the same frame, runs it once and compares the whole string.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Application.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Scene/Tween.h"
#include "Engine/SceneFiles/Animator.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/SceneFiles/Script.h"
#include "Engine/Widgets/Button.h"

using namespace Engine;

namespace {

// Shared by all probes and callbacks; the test empties it after the creation phase.
std::string order;
void Say(const std::string& what) { order += (order.empty() ? "" : ", ") + what; }

Routine Waiting() {
    co_await Wait::NextFrame();
    Say("routine");
    co_await Wait::EndOfFrame();
    Say("end of frame");
}

class OrderProbe : public Component, public ClipExitHandler {
  public:
    void OnClipExit(Animator&) override { Say("clip"); }

  protected:
    void OnCreate() override { Say("create"); }
    void OnEnable() override { Say("enable"); }
    void OnStart() override { Say("start"); }
    void OnFrame() override { Say("frame"); }
    void OnDisable() override { Say("disable"); }
    void OnDestroy() override { Say("destroy"); }
    void OnContact(const Contact&) override { Say("contact"); }
};

// Sits on the wall and joins last, yet its frame comes before OrderProbe's: the rank decides, not
// the order of adding.
class EarlyProbe : public Component {
  protected:
    void OnFrame() override { Say("framework's frame"); }
    Rank FrameRank() const override { return Rank::Framework; }
};

}  // namespace

TEST(FrameOrderTest, AFrameRunsInOneOrder) {
    Loop::Reset();
    // Must come before the template is loaded, which refers to OrderProbe by name.
    RegisterScripts<OrderProbe>();
    Physics::SetLayers({{"Unit", "Wall"}});
    SceneTemplate::Put("Test/Ball", R"(
button ball layer=Unit size=4,4 script=Body,Collider,OrderProbe radius=1 anim=short
anim short
  clip only 0.01 exit=OrderProbe
    . rot 0 0 0.01 1
)");
    SceneObject& wall = SceneObject::Create("wall");
    wall.layer = "Wall";
    wall.SetSize({4, 4});
    // The wall's lower side lies at 3 - 2 = 1, just where the ball of radius 1 begins to touch.
    // Moving up, the ball makes contact in the very first frame.
    wall.SetPosition({0, 3, 0});
    wall.AddComponent<Collider>();
    SceneObject& ball = SceneTemplate::Load("Test/Ball").Instantiate();
    EXPECT_EQ(std::exchange(order, {}), "create, enable");

    ball.Get<Body>()->SetVelocity({0, 6});
    ball.Get<Button>()->OnClick.Subscribe(nullptr, [] { Say("click"); }).Keep();
    Input::OnFingerUp.Subscribe(nullptr, [](const Finger&) { Say("finger"); }).Keep();
    Input::PressKey(Key::Escape);  // or the finger would be too quick to mean what has just come
    Input::Press(Screen::FromWorld({0, 0}));
    Input::Release();
    ball.Get<OrderProbe>()->StartRoutine(Waiting());
    Tween::Call(nullptr, Time::kFrameSeconds, [] { Say("tween"); });
    wall.AddComponent<EarlyProbe>();
    // Destroying takes effect at the end of the frame, so the ball still takes part in everything
    // before. Its routine never gets to say "end of frame".
    ball.Destroy();
    NextFrame([] { Say("queued"); });
    Loop::RunFrame();
    EXPECT_EQ(
        order,
        "queued, contact, click, finger, start, framework's frame, frame, routine, tween, clip, disable, destroy");
}
