/*
 * Plays the user on paged views and profile popups, with drags, taps, wheel turns and typed text,
 * and checks what is shown. The paging tests share MakePages, which builds a row of pages with
 * dots. The popup tests start a TestGame, load a manager with a plain main screen and open the
 * popup from there. Since nothing moves without RunFrames, the number of frames between two inputs
 * decides whether the second one meets a view at rest or in motion.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "Engine/Core/Text.h"
#include "Engine/Files/Assets.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Input/Input.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/User/IUserService.h"
#include "Game/Core/GameEvents.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Interface/PagedScrollRect.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestGame.h"
#include "Tests/Support/TestScreens.h"

using namespace Engine;
using namespace ZazaVediv;
using namespace ZazaVediv::Plonko;

// The count goes into the template, which makes that many pages, and into Init; the two must
// agree. The loop is reset first and the scripts are registered before the template that names
// them is instantiated.
static PagedScrollRect& MakePages(int count) {
    Loop::Reset();
    RegisterTestScreens();
    SceneTemplate::Put("Test/Pages", Text::Format(R"(
node Root size=1080,1920 scale=0.014375
  scroll view size=1000,800 dir=h script=PagedScrollRect
    node at=lt size=1000,800 layout=h fit
      node repeat=1..{0} size=1000,800
    use Screens/Parts/PageDots dots at=cb color=#ffffff
)",
                                                  count));
    auto& view = *SceneTemplate::Load("Test/Pages").Instantiate().GetInChildren<PagedScrollRect>();
    view.Init(count);
    return view;
}

TEST(PagedScrollRectTest, ComesToRestOnAPage) {
    PagedScrollRect& view = MakePages(3);
    // No page has the number -1, so the first drag must raise the event even though it ends on
    // page 0 again.
    int heard = -1;
    const Connection pages = view.OnScrollPage.Subscribe(nullptr, [&](int page) { heard = page; });

    // A drag to the left by a twentieth of the whole way leads on, any to the right leads back.
    constexpr struct {
        float by;
        // The rows build on each other. Three pages of 1000 leave a way of 2000, so the threshold
        // is 100: -80 falls back to page 0, -150 leads to page 1 and -900 to page 2. There -300
        // finds no further page, and 100 and 900 each lead one page back.
        int page;
    } kDrags[] = {{-80, 0}, {-150, 1}, {-900, 2}, {-300, 2}, {100, 1}, {900, 0}};
    for (const auto& drag : kDrags) {
        Drag({540, 960}, {drag.by, 0});
        RunFrames(30);
        EXPECT_EQ(heard, drag.page) << drag.by;
        EXPECT_EQ(view.CurrentPage(), drag.page) << drag.by;
        // The position runs from 0 to 1 over the whole row, so page 1 of 0 to 2 rests at 0.5.
        EXPECT_FLOAT_EQ(view.Position(), static_cast<float>(drag.page) / 2) << drag.by;
    }
}

TEST(PagedScrollRectTest, ALongRowIsAsEasyToLeafThrough) {
    const PagedScrollRect& view = MakePages(25);
    for (int page = 1; page <= 3; ++page) {
        // With 25 pages the way is 24000 and a twentieth of it 1200, more than this drag of 300.
        // It must still turn exactly one page, so the threshold cannot grow with the row.
        Drag({700, 960}, {-300, 0});
        RunFrames(30);
        EXPECT_EQ(view.CurrentPage(), page);
    }
}

TEST(PagedScrollRectTest, DotsAndTheWheelTurnPages) {
    const PagedScrollRect& view = MakePages(10);
    RunFrames(20);
    const auto tap = [&](float x) {
        Input::Press({x, 570});
        Input::Release();
        // Eight frames are too short to wait for the pages to rest; CurrentPage already names the
        // page they are heading for.
        RunFrames(8);
        return view.CurrentPage();
    };
    // The dots are 90 apart. Whoever goes on at the next one is quicker than the pages.
    EXPECT_EQ(tap(540 + 45), 5);
    EXPECT_EQ(tap(540 - 10), 4);
    // Each dot takes taps up to 45 to either side, so 530 belongs to dot 4 and 550 to dot 5. In
    // the same way 980 still hits the last dot, at 945.
    EXPECT_EQ(tap(540 + 10), 5);
    EXPECT_EQ(tap(540 + 440), 9);
    RunFrames(30);
    EXPECT_FLOAT_EQ(view.Position(), 1);

    // The pointer has to be over the pages for the wheel to reach them.
    Input::Move({540, 960});
    const auto turn = [&](float notches) {
        Input::TurnWheel({0, notches});
        RunFrames(1);
        return view.CurrentPage();
    };
    EXPECT_EQ(turn(-1), 9);
    EXPECT_EQ(turn(2), 7);
    // Parts of a notch add up: the first half changes nothing, and the second completes a notch
    // and turns from 7 to 6.
    EXPECT_EQ(turn(0.5f), 7) << "a touchpad";
    EXPECT_EQ(turn(0.5f), 6);
    RunFrames(30);
    EXPECT_FLOAT_EQ(view.Position(), 6.0f / 9);
}

TEST(LanguagePopUpTest, ALanguageIsThereOnceItsFileIs) {
    const TemporaryFolder assets;
    std::filesystem::create_directory(assets / "Languages");
    // Everything but the languages is linked from the real assets, so the popup works as usual but
    // finds exactly the two languages written below.
    for (const auto& each : std::filesystem::directory_iterator("Assets")) {
        if (each.path().filename() == "Languages") continue;
        std::filesystem::create_symlink(std::filesystem::absolute(each.path()),
                                        assets / each.path().filename().string());
    }
    ReplaceFile(assets / "Languages/English.txt", "key_Language = Language\nkey_Ok = OK\n");
    ReplaceFile(assets / "Languages/German.txt", "key_Language = Sprache\nkey_Ok = Gut\n");
    // The folder is switched before the game is built, so that the game starts with these two
    // files.
    Assets::TakeFrom(assets.Path());

    const TestGame game;
    RegisterTestScreens();
    SceneTemplate::Put("Test/Screens", R"(
node Menus size=1080,1920 scale=0.014375 script=MenuManager _rootMenu=Main
  node Main script=PlainScreen type=Main off
    text label term=key_Language
  use Screens/LanguagePopUp
)");
    auto& screens = *SceneTemplate::Load("Test/Screens").Instantiate().Get<MenuSystem::MenuManager>();
    RunFrames(2);
    screens.PresentMenu(MenuSystem::MenuType::LanguagePopUp);
    RunFrames(3);
    // A drag to the left leads from English to the next page, German.
    Drag({540, 1000}, {-400, 0});
    // OK must take the page the view is heading for, not the one it is just passing.
    TapOn(*Scene::Find("OkButtonStage"));  // while the page is still moving
    EXPECT_EQ(Localisation::Language(), "German");
    // The label on the main screen follows its term into the new language without being set again.
    EXPECT_EQ(Scene::Find("label")->Get<Label>()->text, "Sprache");

    // It opens where the player left it.
    screens.PresentMenu(MenuSystem::MenuType::LanguagePopUp);
    RunFrames(3);
    TapOn(*Scene::Find("CancelButtonStage"));
    EXPECT_EQ(Localisation::Language(), "German");
}

TEST(UserIdDisplayerTest, NineQuickTapsInTheCornerShowTheId) {
    struct User : Framework::AbstractService, Framework::IUserService {
        std::string GetUserId() override { return "abc-123"; }
        bool IsFirstInstall() const override { return false; }
    };
    const TestGame game;
    Framework::ServiceLocator::Instance().LoadServices(
        Framework::ServiceBatch().Add<Framework::IUserService>(std::make_shared<User>()));
    RegisterTestScreens();
    SceneTemplate::Put("Test/Id", "node Id script=UserIdDisplayer\n  text userId off\n");
    // Find on the instance also reaches a switched-off object, and the reference lets the test ask
    // for its state before it is shown.
    const SceneObject& label = *SceneTemplate::Load("Test/Id").Instantiate().Find("userId");
    // The press lasts a frame of its own, so that it is seen before the release; the frames after
    // it are the pause before the next tap.
    const auto tap = [](Vec2 place, int frames) {
        Input::Press(place);
        RunFrames(1);
        Input::Release();
        RunFrames(frames);
    };
    RunFrames(1);
    for (int i = 0; i < 8; ++i) tap({1050, 20}, 5);
    EXPECT_FALSE(label.IsActive());
    tap({1050, 20}, 30);
    EXPECT_TRUE(label.IsActive());
    EXPECT_EQ(label.Get<Label>()->text, "abc-123");

    // One that comes late, or lies elsewhere, begins a new series.
    for (int i = 0; i < 8; ++i) tap({1050, 20}, i == 4 ? 30 : 5);
    tap({500, 20}, 5);
    tap({1050, 20}, 5);
    EXPECT_TRUE(label.IsActive());
}

TEST(NameChangePopupTest, ANameIsTakenOrRefused) {
    TestGame test;
    RegisterTestScreens();
    SceneTemplate::Put("Test/Screens", R"(
node Menus size=1080,1920 scale=0.014375 script=MenuManager _rootMenu=Main
  node Main script=PlainScreen type=Main off
  use Screens/NameChangePopup
)");
    auto& screens = *SceneTemplate::Load("Test/Screens").Instantiate().Get<MenuSystem::MenuManager>();
    RunFrames(2);
    screens.PresentMenu(MenuSystem::MenuType::NameChangePopup);
    RunFrames(2);
    const auto submit = [](const char* name) {
        Input::Type(name);
        RunFrames(1);
        TapOn(*Scene::Find("OkButton"));
    };
    // While the answer is awaited, the button is gone, so the same name cannot be sent twice.
    const auto isWaiting = [] { return Scene::Find("_loading") && !Scene::Find("OkButton"); };
    const Label& warning = *Scene::Find("_warningText")->Get<Label>();

    // The "ë" makes the name invalid. It is refused on the spot, with a warning and without any
    // waiting.
    submit("Zoë");
    EXPECT_FALSE(isWaiting());
    EXPECT_EQ(warning.text, Localisation::Get("key_ChestHuntNamePopupInvalid"));
    TapOn(*Scene::Find("_playerName"));
    submit("y");
    EXPECT_TRUE(isWaiting());
    // A failure ends the waiting but leaves the popup open for another try; success closes it and
    // brings back the main screen.
    GameEvents::RaiseSetNameFailedEvent();
    EXPECT_FALSE(isWaiting());
    GameEvents::RaiseSetNameSuccessEvent();
    EXPECT_EQ(screens.ActiveMenu()->Type(), MenuSystem::MenuType::Main);
}
