/*
 * Checks how a tutorial panel shares touches with the screen under it: which ones it lets through,
 * which it reports, and from when on they count. The fixture writes a word for each event it
 * listens to into one string, and a simulated tap or drag returns and empties it, so tests compare
 * the words in the order they came. The frames between presses matter: they decide whether the
 * text counts as read and whether a tap belongs to the one before.
 */
#include "Game/Interface/Tutorials/TutorialPanel.h"

#include <gtest/gtest.h>

#include "Engine/Graphics/Pixels.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/TouchRouter.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/Button.h"
#include "Tests/Support/TestScreens.h"
#include "Tests/Support/TestServices.h"

using namespace Engine;
using namespace ZazaVediv::Plonko;

namespace {

// A panel over a screen with one button, which lies 200 units right of its middle.
class TutorialPanelTest : public testing::Test {
  protected:
    void SetUp() override {
        Loop::Reset();
        RegisterTestScreens();
        SceneTemplate::Put("Test/Screens", R"(
node Menus size=1080,1920 scale=0.014375 script=MenuManager _rootMenu=Main
  node Main at=ss script=PlainScreen type=Main
    image at=ss
    button upgrade pos=200,0 size=100,100
)");
        SceneObject& menus = SceneTemplate::Load("Test/Screens").Instantiate();
        Note(menus.Find("upgrade")->Get<Button>()->OnClick, "clicked");
        Loop::RunFrame();
        panel = &ShowText();
        Note(panel->OnClickHighlight, "highlight");
        Note(panel->OnFingerDown, "finger");
        Note(panel->OnClickOther, "other");
        Note(panel->OnButtonClick, "next");
        Run(15);  // it is seen
    }

    // A panel that a test makes later has to be noted again, or its events stay unheard.
    void Note(Event<>& event, const char* what) {
        event.Subscribe(nullptr, [this, what] { heard += std::string(what) + " "; }).Keep();
    }
    static void Run(int frames) {
        while (frames-- > 0) Loop::RunFrame();
    }
    static TutorialPanel& ShowText() {
        TutorialPanel& shown = TutorialPanel::Show();
        shown.SetText("After every shot the monsters come one step closer. Don't let them reach the wall!");
        return shown;
    }
    static void Read() { Run(150); }
    // The next one is no double-click, unless it comes sooner.
    std::string Drag(Vec2 from, Vec2 to, int rest = 40) {
        // Press, move and release each get at least a frame of their own, so a tap with a rest of
        // 1 takes three frames.
        Input::Press(from);
        Run(1);
        Input::Move(to);
        Run(1);
        Input::Release();
        Run(rest);
        return std::exchange(heard, {});
    }
    std::string Tap(Vec2 place, int rest = 40) { return Drag(place, place, rest); }
    // On a window so many units wide.
    static float BrightnessAt(Vec2 place, int width) {
        // The menus are fitted to the new window before the frame that is captured; the red
        // channel runs from 0 to 1.
        Screen::OpenHidden(width, 1920);
        Scene::Find("Menus")->SetSize(Screen::Size());
        Loop::RunFrame();
        return Screen::Capture().At(static_cast<int>(place.x), static_cast<int>(place.y)).r;
    }

    TestServices services;
    TutorialPanel* panel = nullptr;
    std::string heard;
};

// The middle of the screen is 540, 960, so the button 200 units to the right is hit at 740, 960.
constexpr Vec2 kButton{740, 960}, kElsewhere{300, 300};

}  // namespace

TEST_F(TutorialPanelTest, OnlyHighlightsLetTouchesThrough) {
    Read();
    EXPECT_EQ(Tap(kButton), "other ");
    // The light spans 640 to 840 and 900 to 1020, the button 690 to 790 and 910 to 1010, so the
    // point 645, 905 is lit but beside the button.
    panel->SetHighlight({640, 900, 200, 120});
    EXPECT_EQ(Tap(kButton), "highlight clicked finger ");
    EXPECT_EQ(Tap({645, 905}), "finger ");  // nothing is there
    EXPECT_EQ(Tap(kElsewhere), "other ");

    panel->SetButtonState(true);
    // The place is counted from the middle: 540 less 240 and 960 less 660 give 300, 300, the very
    // point that is tapped.
    panel->SetButtonSizeAndPosition({-240, -660, 200, 100});
    Run(15);
    EXPECT_EQ(Tap(kElsewhere), "next ");
    EXPECT_EQ(services.audio.effects, std::vector<std::string>{"uitap"});
}

TEST_F(TutorialPanelTest, NobodyIsStuckWhenTheButtonInTheLightIsGone) {
    Read();
    panel->SetHighlight({640, 900, 200, 120});
    Scene::Find("upgrade")->SetActive(false);
    // Without a button to press, a touch anywhere has to count as the highlight, or the player
    // could not get on.
    EXPECT_EQ(Tap(kButton), "highlight finger ");
    EXPECT_EQ(Tap(kElsewhere), "highlight other ");
}

TEST_F(TutorialPanelTest, OnlyWhatTheTextAsksForCountsBeforeItCanBeRead) {
    panel->SetHighlight({640, 900, 200, 120});
    // The text has not stood long enough, so touches beside the button are swallowed, while the
    // lit button works at once.
    EXPECT_EQ(Tap(kElsewhere), "");
    EXPECT_EQ(Tap({645, 905}), "");
    EXPECT_EQ(Tap(kButton), "highlight clicked finger ");
    Read();
    EXPECT_EQ(Tap(kElsewhere), "other ");
}

TEST_F(TutorialPanelTest, AShortTextIsReadSooner) {
    const struct {
        const char* text;
        float seconds;
    } texts[] = {{"That will hold them off!", 0.8f},
                 {"这下能挡住它们了！", 0.8f},
                 {"Upgrade the front row. I'll pay whatever gold is missing!", 1.6f},
                 {"你的第一位英雄随弹球一起出击。铁轮战士会从怪物中间碾过去。", 2}};
    for (const auto& each : texts) {
        panel->Destroy();
        panel = &TutorialPanel::Show();
        panel->SetText(each.text);
        Note(panel->OnClickOther, "other");
        // A tap takes 3 frames and the one that is heard is not counted; the tolerance of 0.15
        // seconds, or 9 frames, leaves room for this.
        int frames = 0;
        while (Tap(kElsewhere, 1).empty()) frames += 3;
        EXPECT_NEAR(static_cast<float>(frames) / 60, each.seconds, 0.15f) << each.text;
    }
}

TEST_F(TutorialPanelTest, ALitButtonIsNotForWhoeverClicksOn) {
    panel->Destroy();
    Run(1);
    EXPECT_EQ(Tap(kButton, 5), "clicked ");
    panel = &ShowText();
    panel->SetHighlight({640, 900, 200, 120});
    // The rests grow from 5 to 30 frames and are all too short. Ten more after the last make 40,
    // and the button answers. The panel's own events are not noted here, so only the button's word
    // is heard.
    for (int rest = 5; rest < 35; rest += 5) EXPECT_EQ(Tap(kButton, rest), "");
    Run(10);
    EXPECT_EQ(Tap(kButton), "clicked ");

    // He is not kept for ever: once the text has been read, the button is meant.
    panel->Destroy();
    ShowText().SetHighlight({640, 900, 200, 120});
    int presses = 1;
    // The answer to the first tap is dropped. The others follow at most 20 frames apart, too soon
    // by the rule above, so the time the text has stood must end the loop; the assertion stops it
    // at ten.
    for (Tap(kButton, 5); Tap(kButton, 20).empty(); ++presses) ASSERT_LT(presses, 10);
    EXPECT_GT(presses, 5);
}

// Every other press is for the text alone.
TEST_F(TutorialPanelTest, TheFirstTryToAimCounts) {
    std::string game;
    const auto note = [&](const Finger& finger) {
        game += finger.isOverInterface ? "nothing " : TouchRouter::IsMeant() ? "shot " : "aim ";
    };
    const auto listening = Input::OnFingerDown.Subscribe(nullptr, note);
    Scene::Find("Main")->SetActive(false);  // the board takes no touches
    panel->SetHighlight({100, 200, 400, 1400});
    panel->SetAimShootPopUpActive(true);
    // Before the text is read a tap does not count, but a drag does, as aiming is what is asked
    // for.
    EXPECT_EQ(Tap(kElsewhere), "");
    EXPECT_EQ(Drag(kElsewhere, {300, 900}), "finger ");
    Read();
    EXPECT_EQ(Tap(kElsewhere), "finger ");
    panel->SetAimShootPopUpActive(false);
    EXPECT_EQ(Drag(kElsewhere, {300, 900}), "highlight finger ");
    EXPECT_EQ(Tap(kElsewhere, 10), "highlight finger ");
    panel->Destroy();
    Run(1);
    Tap(kElsewhere + Vec2{80, 0});  // who taps on strays
    Tap(kElsewhere);
    // Three touches reach the board in aiming mode and two stop at the panel. The sixth comes 11
    // frames after the one before and only aims; the seventh has waited 40 and shoots.
    EXPECT_EQ(game, "aim aim aim nothing nothing aim shot ");
}

TEST_F(TutorialPanelTest, HighlightsAreSeenAndKeepToTheMiddleWhenTheWindowChanges) {
    panel->SetHighlight({640, 900, 900, 120});  // it may reach beyond the screen
    panel->SetAimShootPopUpActive(false);
    panel->SetPopupPosition({0, 600});
    Run(15);  // it fades in
    EXPECT_EQ(BrightnessAt({700, 905}, 1080), 1);
    EXPECT_LT(BrightnessAt({630, 905}, 1080), 0.5f);
    EXPECT_LT(BrightnessAt({640, 900}, 1080), 0.5f);  // the corner is round
    // The window is 500 wider, so its middle and the light move 250 to the right: the left edge
    // goes from 640 to 890, between the points 880 and 950.
    EXPECT_EQ(BrightnessAt({950, 905}, 1580), 1);
    EXPECT_LT(BrightnessAt({880, 905}, 1580), 0.5f);
}
