/*
 * Feeds presses, moves and keys into Input by hand and checks which events the game is told in the
 * following frames. The fixture subscribes to the finger events, joins their names in told and
 * keeps the latest Finger in last. Input reported between two frames is told only when a frame
 * runs, so the tests alternate between reporting and Run. Taken returns the names gathered so far
 * and empties the list, so each expectation covers only what came since the last one.
 */
#include "Engine/Input/Input.h"

#include <gtest/gtest.h>

#include "Engine/Graphics/Screen.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/TouchBlocker.h"

using namespace Engine;

namespace {

class InputTest : public testing::Test {
  protected:
    void SetUp() override {
        Loop::Reset();
        const std::pair<const char*, Event<const Finger&>&> events[] = {
            {"down", Input::OnFingerDown},      {"up", Input::OnFingerUp},   {"drag", Input::OnFingerDrag},
            {"swipe", Input::OnFingerSwipe},    {"tap", Input::OnFingerTap}, {"held", Input::OnFingerHeldDown},
            {"held up", Input::OnFingerHeldUp},
        };
        // The events are held by reference, so this subscribes to the real ones and not to copies.
        for (const auto& [name, event] : events) {
            event
                .Subscribe(nullptr,
                           [this, name = name](const Finger& finger) {
                               told += std::string(told.empty() ? "" : ", ") + name;
                               last = finger;
                           })
                .Keep();
        }
        // Counted and not named in told, because it comes in each frame in which the finger is
        // down.
        Input::OnFingerSet.Subscribe(nullptr, [this](const Finger&) { ++framesDown; }).Keep();
    }
    static void Run(int frames) {
        while (frames-- > 0) Loop::RunFrame();
    }
    std::string Taken() { return std::exchange(told, {}); }

    std::string told;
    Finger last;
    int framesDown = 0;
};

}  // namespace

TEST_F(InputTest, ATapIsShortAndStays) {
    Input::Press({540, 900});
    EXPECT_EQ(told, "");  // told in the frame, not when it is reported
    Run(5);
    EXPECT_EQ(Taken(), "down");
    EXPECT_EQ(framesDown, 5);
    EXPECT_TRUE(Input::IsFingerDown());
    EXPECT_FALSE(Input::DidFingerGoDown());
    Input::Release();
    Run(1);
    EXPECT_EQ(Taken(), "up, tap");
    // Still 5: the frame that tells the release no longer counts as one with the finger down.
    EXPECT_EQ(framesDown, 5);

    Input::Press({540, 900});  // all of it between two frames
    Input::Release();
    Run(1);
    // A press and a release within one frame are both told, in order, so a quick tap is not lost.
    EXPECT_EQ(Taken(), "down, up, tap");
    EXPECT_TRUE(Input::DidFingerGoDown());
}

TEST_F(InputTest, AHeldFingerIsTold) {
    Input::Press({540, 900});
    Run(29);
    EXPECT_EQ(Taken(), "down");
    // The 30th frame, counting the one that told "down", is the first to tell "held".
    Run(1);
    EXPECT_EQ(Taken(), "held");
    // Held is told once, so 60 more frames add nothing. The release then gives "held up" in place
    // of a tap.
    Run(60);
    Input::Release();
    Run(1);
    EXPECT_EQ(Taken(), "up, held up");
}

TEST_F(InputTest, ASwipeIsTheEndOfTheMove) {
    Input::Press({540, 1500});
    Run(40);
    // The first move goes to 1500, where the finger already is, and makes no drag. Six moves
    // therefore give five drags.
    for (float y = 1500; y >= 1400; y -= 20) {  // a hundred units in six frames
        Input::Move({540, y});
        Run(1);
    }
    EXPECT_EQ(Taken(), "down, held, drag, drag, drag, drag, drag");
    Input::Release();
    Run(1);
    // Having been held before does not keep the finger from swiping; only the last stretch counts.
    EXPECT_EQ(Taken(), "up, held up, swipe");
    EXPECT_EQ(last.swipeDelta, (Vec2{0, -100}));
    EXPECT_EQ(last.startPosition, (Vec2{540, 1500}));

    // The same way, but the finger rests before it goes up.
    Input::Press({540, 1500});
    Input::Move({540, 1400});
    // After 16 frames of rest the move is too old for a swipe, and having moved it is no tap
    // either.
    Run(16);
    Input::Release();
    Run(1);
    EXPECT_EQ(Taken(), "down, drag, up");
}

TEST_F(InputTest, PlacesAreLayoutUnitsWhateverTheWindow) {
    Screen::OpenHidden(540, 480);  // wider than the reference
    // The height is always 1920 units here, so a window pixel is 1920 / 480 = 4 units, and the
    // width is 540 * 4 = 2160.
    EXPECT_EQ(Screen::Size(), (Vec2{2160, 1920}));
    Input::Press(Screen::FromWindow({270, 0}));
    Run(1);
    // x is 270 * 4 = 1080. Window rows count from the top and layout units from the bottom, so row
    // 0 becomes 1920.
    EXPECT_EQ(last.position, (Vec2{1080, 1920}));
    EXPECT_FLOAT_EQ(last.WorldPosition().x, 0);
    EXPECT_FLOAT_EQ(last.WorldPosition().y, 13.8f);
}

TEST_F(InputTest, TheGameHearsWhatTheInterfaceTook) {
    SceneObject& shade = SceneObject::Create("shade");
    shade.SetSize({2, 2});
    shade.AddComponent<TouchBlocker>();
    Input::Press(Screen::FromWorld({0.5f, 0.5f}));
    Run(1);
    EXPECT_TRUE(last.isOverInterface);
    Input::Move(Screen::FromWorld({5, 5}));
    Run(1);
    EXPECT_TRUE(last.isOverInterface);  // where it began
    Input::Release();
    // The release and the new press fall in one frame, so last ends up holding the second touch,
    // which began beside the blocker.
    Input::Press(Screen::FromWorld({5, 5}));
    Run(1);
    EXPECT_FALSE(last.isOverInterface);
    EXPECT_EQ(Taken(), "down, drag, up, swipe, down");
}

TEST_F(InputTest, ATouchEndsWithoutAMeaningWhenTheProgramGoesAway) {
    Input::Press({540, 900});
    Run(1);
    Loop::Pause(true);
    Run(3);
    Loop::Pause(false);
    Run(1);
    // The pause ends the touch with "up" but without "tap", short as it was.
    EXPECT_EQ(Taken(), "down, up");
    EXPECT_LT(last.position.y, -1000);  // not on the field, where it would launch the balls
    EXPECT_FALSE(Input::IsFingerDown());
}

TEST_F(InputTest, AKeyGoesDownInOneFrame) {
    Input::PressKey(Key::Escape);
    EXPECT_FALSE(Input::DidKeyGoDown(Key::Escape));
    Run(1);
    EXPECT_TRUE(Input::DidKeyGoDown(Key::Escape));
    EXPECT_FALSE(Input::DidKeyGoDown(Key::Enter));
    // The key counts as gone down for a single frame, though it is never released here.
    Run(1);
    EXPECT_FALSE(Input::DidKeyGoDown(Key::Escape));
}

TEST_F(InputTest, AKeyIsForWhatThePlayerHasSeen) {
    // Waits, presses Enter and asks in the frame that tells the key. The object's age is then one
    // frame more than was waited.
    const auto isFor = [](const SceneObject& object, int frames) {
        Run(frames);
        Input::PressKey(Key::Enter);
        Run(1);
        return Input::IsKeyMeant(object);
    };
    // Quiet frames first, so that no earlier key counts against the notice.
    Run(40);
    const SceneObject& notice = SceneObject::Create("notice");
    EXPECT_FALSE(isFor(notice, 12));
    EXPECT_FALSE(isFor(notice, 12)) << "whoever presses on needs longer";
    // The presses find the notice 13, 26 and 39 frames old. At 26 it is still refused because the
    // key before came only 13 frames earlier.
    EXPECT_TRUE(isFor(notice, 12));
    Run(20);
    const SceneObject& card = SceneObject::Create("card");
    // After a quiet stretch 16 frames are enough, fewer than the 26 refused above.
    EXPECT_TRUE(isFor(card, 15));
}
