/*
 * Checks that an interlude stops the game completely and that the game goes on afterwards as if no
 * time had passed. One Busy object stands in the game and another in the interlude, and both count
 * frames, routine steps, tween progress and clicks. While the interlude is on, only the second may
 * count. Its end comes with the next frame after Interlude::End.
 */
#include "Engine/Loop/Interlude.h"

#include <gtest/gtest.h>

#include "Engine/Core/Application.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Widgets/Button.h"
#include "Tests/Support/TestScreens.h"

using namespace Engine;

namespace {

// Counts all that happens to an object of the game, or of an interlude.
class Busy : public Component {
  public:
    int frames = 0, steps = 0, clicks = 0, pauses = 0;
    float moved = 0;

    // A single number for all that must stand still. Pauses are left out, because the game does
    // hear of those during an interlude.
    int All() const { return frames + steps + clicks + static_cast<int>(moved * 1000); }

  protected:
    void OnCreate() override {
        StartRoutine(Count());
        Tween::Value(this, 0, 1, 1000, [this](float now) { moved = now; });
        Object().SetSize({400, 400});
        Object().AddComponent<Button>().OnClick.Subscribe(this, [this] { ++clicks; }).Keep();
        Object().AddComponent<Image>();
    }
    void OnFrame() override { ++frames; }
    // Called for the pause and again for its end, so one pause counts as two.
    void OnPause(bool) override { ++pauses; }

  private:
    Routine Count() {
        for (;;) {
            // The routine gives up control here on each round; without the wait the loop would
            // never return.
            co_await Wait::Seconds(0);
            ++steps;
        }
    }
};

// Taps the middle of the screen, where the buttons of the game and the interlude lie over each
// other. A frame runs between press and release, so that they are told separately.
void Tap() {
    Input::Press(Screen::Size() / 2);
    RunFrames(1);
    Input::Release();
    RunFrames(40);  // the next one is no double-click
}

}  // namespace

TEST(InterludeTest, TheGameStandsStillAndGoesOnAsIfNothingHadBeen) {
    Loop::Reset();
    auto& game = SceneObject::Create("game").AddComponent<Busy>();
    int touches = 0, ends = 0, queued = 0;
    Input::OnFingerDown.Subscribe(nullptr, [&](const Finger&) { ++touches; }).Keep();
    RunFrames(20);
    // Becomes false once the object is destroyed, which is how the end of the film is seen below.
    Ref<Busy> film;
    Interlude::Begin([&](SceneObject& cover) { film = SceneObject::Create("film", &cover).AddComponent<Busy>(); },
                     [&] { ++ends; });
    // Queued by the game after the interlude began, so it has to wait until the interlude is over.
    NextFrame([&] { ++queued; });
    const int before = game.All();
    const double now = Time::Now();

    RunFrames(30);
    Tap();
    EXPECT_EQ(game.All(), before);
    EXPECT_EQ(touches + queued, 0);
    EXPECT_GE(film->frames, 30);
    EXPECT_GE(film->steps, 30);
    EXPECT_GT(film->moved, 0);
    // The tap reaches the film's button, and the game neither clicks nor hears of the touch.
    EXPECT_EQ(film->clicks, 1);

    // The game hears of a pause, and no time passes for it either.
    Loop::Pause(true);
    RunFrames(5);
    Loop::Pause(false);
    EXPECT_EQ(game.pauses, 2);
    EXPECT_EQ(game.All(), before);

    Interlude::End();
    // End only asks for the end, and the interlude remains on until the next frame.
    EXPECT_TRUE(Interlude::IsOn());
    RunFrames(1);
    EXPECT_FALSE(Interlude::IsOn() || film);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(queued, 1);
    // The game's clock moves by one frame only, however many the interlude ran. Likewise its
    // frames go from 20 to 21.
    EXPECT_NEAR(Time::Now(), now + Time::kFrameSeconds, 1e-6);
    EXPECT_EQ(game.frames, 21);
    Tap();
    EXPECT_EQ(game.clicks, 1);
    EXPECT_EQ(touches, 1);
}

TEST(InterludeTest, OneThatCannotBeShownIsOverAtOnce) {
    Loop::Reset();
    int ends = 0;
    // The exception from the maker must not leave Begin or the loop, and the handler for the end
    // still runs, exactly once, so that whatever waits for it goes on.
    Interlude::Begin([](SceneObject&) { throw InvalidOperation("no film"); }, [&] { ++ends; });
    RunFrames(2);
    EXPECT_FALSE(Interlude::IsOn());
    EXPECT_EQ(ends, 1);
    RunFrames(2);
    EXPECT_EQ(ends, 1);
}
