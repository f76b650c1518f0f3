/*
 * Checks buttons, groups, layouts, lists and text fields by playing the finger, mouse and keyboard
 * on a small screen. Make builds the screen from scene lines, Input queues what the player does,
 * and Run lets frames pass so that it takes effect. Clicks are written to a string that Taken
 * hands over and empties. The screen is 1080 by 1920 with its middle at {540, 960}, and y grows
 * upwards. Many checks depend on the exact number of frames between two presses.
 */
#include <gtest/gtest.h>

#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/CanvasGroup.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/TouchRouter.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/InputField.h"
#include "Engine/Widgets/LayoutGroup.h"
#include "Engine/Widgets/ScrollView.h"

using namespace Engine;

namespace {

class WidgetsTest : public testing::Test {
  protected:
    void SetUp() override { Loop::Reset(); }

    // A screen in layout units with these objects on it.
    SceneObject& Make(const std::string& lines) {
        SceneTemplate::Put("Test/Screen", "node Screen size=1080,1920 scale=0.014375\n" + lines);
        screen = &SceneTemplate::Load("Test/Screen").Instantiate();
        Run(15);  // until it is seen
        return *screen;
    }
    template <class Widget>
    Widget& Get(const char* name) const {
        return *screen->Find(name)->Get<Widget>();
    }
    // Writes down the clicks on these buttons.
    void Listen(std::initializer_list<const char*> names) {
        // The lambda keeps just the pointer to the name, which is enough because the tests pass
        // string literals.
        for (const char* name : names) {
            Get<Button>(name).OnClick.Subscribe(nullptr, [this, name] { clicks += std::string(name) + " "; }).Keep();
        }
    }
    static void Run(int frames) {
        while (frames-- > 0) Loop::RunFrame();
    }
    static void Tap(Vec2 place) {
        Run(40);  // or it may be a double-click
        Input::Press(place);
        Run(2);
        Input::Release();
        Run(1);
    }
    // Covers the way in equal steps, so the number of frames sets the speed: 150 units in 30
    // frames are 5 a frame, 350 in 4 are 87.5.
    static void Drag(Vec2 from, Vec2 to, int frames) {
        Input::Press(from);
        Run(1);
        for (int i = 1; i <= frames; ++i) {
            Input::Move(from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
            Run(1);
        }
        Input::Release();
        Run(1);
    }
    std::string Taken() { return std::exchange(clicks, {}); }

    SceneObject* screen = nullptr;
    std::string clicks;
};

}  // namespace

TEST_F(WidgetsTest, TheForemostButtonIsClicked) {
    Make(R"(
  button back size=400,400
    text label text=Go size=300,300
  image picture size=1080,1920
  button front pos=150,0 size=100,100
)");
    Listen({"back", "front"});
    Tap({540, 960});  // pictures let touches through
    EXPECT_EQ(Taken(), "back ");
    // back reaches from 340 to 740 and front from 640 to 740, so both lie under this place and the
    // later one wins.
    Tap({690, 960});
    EXPECT_EQ(Taken(), "front ");
    Get<Button>("front").SetInteractable(false);
    Tap({690, 960});  // it still covers the other one
    EXPECT_EQ(Taken(), "");
    screen->Find("front")->SetActive(false);
    Tap({690, 960});
    EXPECT_EQ(Taken(), "back ");
    Tap({100, 100});
    EXPECT_EQ(Taken(), "");
    EXPECT_EQ(TouchRouter::TargetsAt({540, 960}), std::vector{screen->Find("back")});
}

TEST_F(WidgetsTest, AClickEndsWhereItBegan) {
    Make("  button play size=200,100\n  button other pos=300,0 size=200,100");
    Listen({"play", "other"});
    const SceneObject& play = *screen->Find("play");
    Input::Press({540, 960});
    Run(6);
    EXPECT_LT(play.LocalScale().x, 0.95f);  // gives under the finger
    Input::Move({840, 960});
    Run(12);
    EXPECT_EQ(play.LocalScale().x, 1);
    // The finger is over the other button now, but neither gets a click: one was left, the other
    // was not pressed.
    Input::Release();
    Run(1);
    EXPECT_EQ(Taken(), "");

    Input::Press({540, 960});
    Run(6);
    screen->Find("play")->SetLocalScale(2);  // whoever sets the size meanwhile has the last word
    Input::Release();
    Run(12);
    EXPECT_EQ(play.LocalScale().x, 2);
    EXPECT_EQ(Taken(), "play ");
}

TEST_F(WidgetsTest, AClickCountsAtTheEdgeButNotThroughWhatHasComeInFront) {
    Make("  button play size=200,100\n  image popup size=1080,1920 block off");
    Listen({"play"});
    // One unit inside the corner at {440, 910}. The button shrinks under the finger, so its drawn
    // edge moves away from this place, and the click counts all the same.
    Input::Press({441, 911});
    Run(10);
    Input::Release();
    Run(20);
    EXPECT_EQ(Taken(), "play ");

    Input::Press({540, 960});
    Run(2);
    // Comes between press and release, and so takes the click away from the button below.
    screen->Find("popup")->SetActive(true);
    Input::Release();
    Run(1);
    EXPECT_EQ(Taken(), "");
}

TEST_F(WidgetsTest, APressIsForWhatThePlayerHasSeenThere) {
    Make("  button shop pos=-300,0 size=200,100\n  button notice size=1080,1920 off");
    Listen({"shop", "notice"});
    SceneObject& notice = *screen->Find("notice");
    constexpr Vec2 kShop{240, 960}, kElsewhere{840, 960};
    // Press and release fall into the same frame. The frames that follow set the distance to the
    // next press.
    const auto press = [this](Vec2 place, int frames) {
        Input::Press(place);
        Input::Release();
        Run(frames);
        return Taken();
    };

    // It comes by itself, and is no answer to a press that begins too soon. Whoever presses on gets through a little
    // later.
    Run(40);
    notice.SetActive(true);
    Run(13);
    // 13 frames after the notice came are too few, while 14 are enough further down. The second
    // press follows 10 frames after the first and is refused as well; the third has a gap of 20
    // and counts.
    EXPECT_EQ(press(kElsewhere, 10), "");
    EXPECT_EQ(press(kElsewhere, 20), "");
    EXPECT_EQ(press(kElsewhere, 40), "notice ");
    notice.SetActive(false);
    Run(40);
    notice.SetActive(true);
    Run(14);
    EXPECT_EQ(press(kElsewhere, 40), "notice ");
    notice.SetActive(false);

    // He has opened it himself: the next presses there are for what he began with, and any other place counts at once.
    const auto opening = Get<Button>("shop").OnClick.Subscribe(nullptr, [&] { notice.SetActive(true); });
    EXPECT_EQ(press(kShop, 6), "shop ");
    // These presses come 6, 16 and 26 frames after the one that opened the notice. The next, after
    // 36, counts although the pace is the same.
    for (const int frames : {10, 10, 10}) EXPECT_EQ(press(kShop, frames), "");
    EXPECT_EQ(press(kShop, 1), "notice ");
    notice.SetActive(false);
    Run(40);
    EXPECT_EQ(press(kShop, 6), "shop ");
    EXPECT_EQ(press(kElsewhere, 1), "notice ");
    notice.SetActive(false);
    EXPECT_EQ(press(kShop, 2), "shop ");
    EXPECT_EQ(press(kElsewhere, 2), "notice ");
    // The press elsewhere has already been taken by the notice, so the place of the shop is no
    // longer held back.
    EXPECT_EQ(press(kShop, 40), "notice ");
    EXPECT_EQ(press(kShop, 1), "notice ");

    // What costs something takes only the press of a finger that has rested, and not at once.
    notice.SetActive(false);
    notice.Get<TouchTarget>()->isDear = true;
    Run(40);
    EXPECT_EQ(press(kShop, 6), "shop ");
    // The first 206 frames are too soon even for presses 40 frames apart. Later ones fail because
    // they are just 30 apart. After 30 + 10 = 40 frames of rest one counts.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(press(kShop, 40), "");
    for (int i = 0; i < 20; ++i) EXPECT_EQ(press(kShop, 30), "");
    Run(10);
    EXPECT_EQ(press(kShop, 20), "notice ");
    for (int i = 0; i < 5; ++i) EXPECT_EQ(press(kShop, 20), "") << "one is enough for who presses on";
    Run(20);
    EXPECT_EQ(press(kShop, 40), "notice ");

    // A finger that hammers strays, and goes on for a while. One that has pressed once comes for something else.
    constexpr Vec2 kBesideIt{340, 960};
    notice.SetActive(false);
    Run(100);
    EXPECT_EQ(press(kShop, 10), "shop ");
    // 10 frames after the opening press, a place 100 units away still belongs to the hammering,
    // and so do the two presses after it. With a gap of 30 frames, as further down, the same place
    // counts at once.
    EXPECT_EQ(press(kBesideIt, 40), "");
    EXPECT_EQ(press(kShop, 60), "");
    EXPECT_EQ(press(kBesideIt, 100), "");
    notice.SetActive(false);
    EXPECT_EQ(press(kShop, 30), "shop ");
    EXPECT_EQ(press(kBesideIt, 1), "notice ");

    // Who has missed a button that was there all along hits it at once.
    notice.SetActive(false);
    Run(40);
    // The shop ends at x = 340, so this press misses it by 5 units. The next one, 8 frames later,
    // is inside and needs no waiting.
    EXPECT_EQ(press({345, 960}, 8), "");
    EXPECT_EQ(press({335, 960}, 1), "shop ");
}

TEST_F(WidgetsTest, ButtonsAnswerToTheMouse) {
    Make(R"(
  button left pos=-200,0 size=100,100
  button right pos=200,0 size=100,100
  button dull pos=0,300 size=100,100 disabled
  image cover size=1080,1920 block off
)");
    // One sign for a button: + is grown under the mouse, - is pressed, = is at rest. The 30 frames
    // let the sizes settle first.
    const auto sizes = [this] {
        Run(30);
        std::string sizes;
        for (const char* name : {"left", "right", "dull"}) {
            const float scale = screen->Find(name)->LocalScale().x;
            sizes += scale > 1 ? '+' : scale < 1 ? '-' : '=';
        }
        return sizes;
    };
    Tap({340, 960});
    EXPECT_EQ(sizes(), "===") << "a finger is nowhere once it is up";
    Input::Move({340, 960});
    EXPECT_EQ(sizes(), "+==");
    Input::Press({340, 960});
    EXPECT_EQ(sizes(), "-==");
    Input::Move({740, 960});
    EXPECT_EQ(sizes(), "===") << "what is pressed has the mouse for itself";
    Input::Release();
    EXPECT_EQ(sizes(), "=+=");
    screen->Find("cover")->SetActive(true);
    EXPECT_EQ(sizes(), "===");
    screen->Find("cover")->SetActive(false);
    EXPECT_EQ(sizes(), "=+=");
    // The mouse is over the disabled button, which does not grow.
    Input::Move({540, 1260});
    EXPECT_EQ(sizes(), "===");
    Input::Move({740, 960});
    Input::LoseMouse();
    EXPECT_EQ(sizes(), "===");

    // Within one frame
    Input::Move({340, 960});
    Input::Move({540, 1260});
    EXPECT_EQ(sizes(), "===");
    Input::Press({340, 960});
    Input::Release();
    EXPECT_EQ(sizes(), "===");
}

TEST_F(WidgetsTest, AGroupRestsAsAWhole) {
    Make("  button under size=200,200\n  node menu group size=10,10\n    button over size=200,200");
    Listen({"under", "over"});
    auto& menu = Get<CanvasGroup>("menu");
    Tap({540, 960});
    EXPECT_EQ(Taken(), "over ");
    // The group still covers the button below, so nobody gets the tap. Without blocksInput the tap
    // falls through to it.
    menu.interactable = false;
    Tap({540, 960});
    EXPECT_EQ(Taken(), "");
    menu.blocksInput = false;
    Tap({540, 960});
    EXPECT_EQ(Taken(), "under ");
    TouchRouter::SetEnabled(false);
    Tap({540, 960});
    EXPECT_EQ(Taken(), "");
}

TEST_F(WidgetsTest, GroupsPutTheirChildrenInOrder) {
    Make(R"(
  node column at=lt layout=v gap=10 pad=5 fit
    node a size=100,40
    node b size=60,20 off
    node row layout=h gap=4 fit
      node c size=30,50
      node d size=30,20 at=cb
  node grid at=ct size=230,0 layout=grid cell=100,50 gap=10,20 fit
    node repeat=1..5
)");
    const auto at = [&](const char* name) { return screen->Find(name)->AnchoredPosition(); };
    // 30 + 4 + 30 = 64 wide and as high as the tallest child. The column is 100 + 2 * 5 wide and
    // 40 + 10 + 50 + 2 * 5 high; b is off and takes neither room nor gap.
    EXPECT_EQ(screen->Find("row")->Size(), (Vec2{64, 50}));
    EXPECT_EQ(screen->Find("column")->Size(), (Vec2{110, 110}));
    // Measured from the middle of the column: 55 - 5 - 20 = 30.
    EXPECT_EQ(at("a"), (Vec2{0, 30}));
    EXPECT_EQ(at("row"), (Vec2{0, -25}));
    EXPECT_EQ(at("c"), (Vec2{-17, 0}));
    EXPECT_EQ(at("d"), (Vec2{17, 0}));
    const SceneObject& grid = *screen->Find("grid");
    // Two cells and a gap take 210 of the 230, and a third does not fit. Five children make three
    // rows: 3 * 50 + 2 * 20 = 190.
    EXPECT_EQ(grid.Size(), (Vec2{230, 190}));
    // Second cell of the first row: x = -115 + 110 + 50 = 45, y = 95 - 25 = 70. The fifth child
    // opens the third row.
    EXPECT_EQ(grid.Children()[1]->AnchoredPosition(), (Vec2{45, 70}));
    EXPECT_EQ(grid.Children()[4]->AnchoredPosition(), (Vec2{-65, -70}));

    screen->Find("b")->SetActive(true);
    Run(1);
    // With b the column is 140 high, so b lies at 70 - 5 - 40 - 10 - 10 = 5.
    EXPECT_EQ(at("b"), (Vec2{0, 5}));
}

TEST_F(WidgetsTest, AnEmptyRowHasNoSize) {
    Make("  node row at=lt size=50,50 layout=h pad=5 fit");
    // The width is the padding alone, 5 + 5, while the height stays as given.
    EXPECT_EQ(screen->Find("row")->Size(), Vec2(10, 50));
}

TEST_F(WidgetsTest, AListFollowsTheFingerAndRollsOn) {
    Make(R"(
  scroll list size=400,400
    node content at=st layout=v fit
      button item{i} size=400,100 repeat=1..10
)");
    Listen({"item1", "item2"});
    auto& list = Get<ScrollView>("list");
    // 1 is the top and 0 the bottom. Ten buttons are 1000 high and the list shows 400, so the way
    // between them is 600.
    EXPECT_EQ(list.Position(), 1);
    Tap({540, 1100});
    EXPECT_EQ(Taken(), "item1 ");

    Drag({540, 900}, {540, 1050}, 30);           // slowly
    // 0.22 * 600 = 132 of the 150 units that the finger moved.
    EXPECT_NEAR(list.Position(), 0.78f, 0.01f);  // less the way that a click may take
    EXPECT_EQ(Taken(), "");                      // a drag is no click
    const float before = list.Position();
    Run(120);
    // The list rolls on after the finger has left.
    EXPECT_LT(list.Position(), before);

    Drag({540, 800}, {540, 1150}, 4);  // quickly
    Run(300);
    EXPECT_EQ(list.Position(), 0);  // back from beyond its end
    Drag({540, 800}, {540, 1150}, 4);
    Input::Press({540, 960});
    EXPECT_LT(list.Position(), 0);
    Run(300);
    Input::Release();

    list.isClamped = true;
    list.SetPosition(0.5f);
    // Half of the 600 units.
    EXPECT_FLOAT_EQ(list.Content().AnchoredPosition().y, 300);
    Drag({540, 1150}, {540, 700}, 4);
    // 450 units are more than the 300 that are left. A clamped list stops at its end, so no frames
    // are needed to bring it back.
    EXPECT_EQ(list.Position(), 1);
}

TEST_F(WidgetsTest, TheWheelMovesTheListBelowTheMouse) {
    Make(R"(
  scroll list size=400,400
    node content at=st layout=v fit
      button item size=400,100 repeat=1..10
)");
    const auto turn = [this](float notches) {
        Input::TurnWheel({0, notches});
        Run(15);
        return Get<ScrollView>("list").Position();
    };
    Input::Move({540, 100});
    EXPECT_EQ(turn(-1), 1);
    Input::Move({540, 960});
    // A notch moves the list by 160 of its 600 units.
    EXPECT_FLOAT_EQ(turn(-1), 1 - 160.0f / 600);
    EXPECT_EQ(turn(-30), 0);
    EXPECT_EQ(turn(30), 1);
}

TEST_F(WidgetsTest, AFieldTakesTypedText) {
    Make("  input name size=300,80 max=6\n    text shown text=Bo");
    auto& field = Get<InputField>("name");
    const Label& shown = Get<Label>("shown");
    Input::Type("x");
    Run(1);
    EXPECT_EQ(field.Text(), "Bo");  // it has no focus
    Tap({540, 960});
    // The line break does not get into the text, and Backspace takes away the e that was typed
    // before it in the same frame.
    Input::Type("ñe\n");
    Input::PressKey(Key::Backspace);
    Run(1);
    EXPECT_EQ(field.Text(), "Boñ");
    EXPECT_EQ(shown.text, "Boñ|");
    // ñ is two bytes long in UTF-8 but goes as one letter. Of what is typed next, only as much is
    // kept as makes six letters.
    Input::PressKey(Key::Backspace);
    Input::Type("bby Jones");
    Run(1);
    EXPECT_EQ(field.Text(), "Bobby ");
    Tap({100, 100});
    EXPECT_FALSE(field.HasFocus());
    EXPECT_EQ(shown.text, "Bobby ");
}
