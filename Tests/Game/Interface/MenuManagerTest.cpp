/*
 * Presents and pops screens and checks which are on, which is active and in what order they are
 * told. SetUp loads a manager with four logged menus, of which Entrance is the root. PresentMenu
 * only queues a change, which a later frame carries out, while ActiveMenu already answers with the
 * screen last asked for; Pop acts at once on a screen that is up. Many tests turn on this gap
 * between asking and showing.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Time.h"
#include "Engine/Input/CanvasGroup.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/SceneFiles/Script.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/MenuManager.h"

using namespace Engine;
using namespace MenuSystem;

namespace {

// Shared by all logged menus, so that the order between different screens can be seen. Calls()
// hands it out and empties it, and each check then covers what happened since the last one.
std::string calls;

// Writes down what it is told: "Main+ " when it will appear, "Main." when it did.
class LoggedMenu : public Menu {
  public:
    FIELDS_AND_BASE(LoggedMenu, Menu)

    void OnMenuWillAppear() override { Menu::OnMenuWillAppear(), Note("+"); }
    void OnMenuWillDisappear() override { Menu::OnMenuWillDisappear(), Note("-"); }
    void OnMenuDidAppear() override { Menu::OnMenuDidAppear(), Note("+!"); }
    void OnMenuDidDisappear() override { Menu::OnMenuDidDisappear(), Note("-!"); }

  private:
    void Note(const char* what) const { calls += Object().name + what + " "; }
};

class MenuManagerTest : public testing::Test {
  protected:
    void SetUp() override {
        Loop::Reset();
        RegisterScripts<MenuManager, LoggedMenu>();
        SceneTemplate::Put("Test/Menus", R"(
node Menus script=MenuManager _rootMenu=Entrance
  node Entrance script=LoggedMenu type=Entrance off
  node Main script=LoggedMenu type=Main group off
  node InGame script=LoggedMenu type=InGame off
  node Store script=LoggedMenu type=Store overlay off
)");
        menus = SceneTemplate::Load("Test/Menus").Instantiate().Get<MenuManager>();
        // The root screen needs a frame to come up as well; without it the tests would start with
        // nothing shown.
        Run(1);
    }

    static void Run(int frames) {
        while (frames-- > 0) Loop::RunFrame();
    }
    void Present(MenuType type) {
        menus->PresentMenu(type);
        // Two frames carry out the queued change, but are too few to finish a fade.
        Run(2);
    }
    static bool IsOn(const char* name) { return Scene::Find(name) != nullptr; }
    static std::string Calls() { return std::exchange(calls, {}); }

    MenuManager* menus = nullptr;
};

}  // namespace

TEST_F(MenuManagerTest, ScreensChangeAFrameLaterAndInTheOrderAsked) {
    EXPECT_EQ(Calls(), "Entrance+ Entrance+! ");
    Menu* inGame = menus->PresentMenu(MenuType::InGame);
    // Asking for the screen that is already the active one gives null and queues nothing, even if
    // that screen has not come up yet.
    EXPECT_EQ(menus->PresentMenu(MenuType::InGame), nullptr);
    menus->PresentMenu(MenuType::Store);
    EXPECT_EQ(menus->ActiveMenu()->Type(), MenuType::Store);
    EXPECT_EQ(menus->ActiveMenu()->PresentingMenu(), inGame);
    EXPECT_EQ(Calls(), "");
    Run(1);
    // Both changes happen in a single frame, one fully after the other. Within each, the old
    // screen is told it will go, then the new one that it will come, and then both that it is
    // done.
    EXPECT_EQ(Calls(),
              "Entrance- InGame+ Entrance-! InGame+! "
              "InGame- Store+ InGame-! Store+! ");
    EXPECT_FALSE(IsOn("Entrance"));
    EXPECT_TRUE(IsOn("InGame"));  // below an overlay
    EXPECT_TRUE(IsOn("Store"));

    menus->Pop();
    EXPECT_EQ(Calls(), "Store- InGame+ Store-! InGame+! ");
    EXPECT_FALSE(IsOn("Store"));
    menus->Pop();
    menus->Pop();  // the first screen stays
    EXPECT_TRUE(IsOn("Entrance"));
}

TEST_F(MenuManagerTest, AScreenClosedBeforeItCameUpNeverComes) {
    Present(MenuType::InGame);
    Calls();
    menus->PresentMenu(MenuType::Store);
    // The store was still queued, so Pop just withdraws it: neither it nor the screen below is
    // told anything.
    menus->Pop();
    EXPECT_EQ(menus->ActiveMenu()->Type(), MenuType::InGame);
    Run(2);
    EXPECT_EQ(Calls(), "");
    EXPECT_TRUE(IsOn("InGame"));
    EXPECT_FALSE(IsOn("Store"));
    EXPECT_TRUE(menus->HandleBackButton());
    Present(MenuType::Store);
    EXPECT_TRUE(IsOn("Store"));
    menus->PresentMenu(MenuType::Main);
    menus->PresentMenu(MenuType::InGame);
    // Two screens are queued here. Pop takes back InGame, the later one, and leaves Main waiting
    // for its frame.
    menus->Pop();
    EXPECT_TRUE(menus->IsPresenting()) << "the one below is still on its way";
    Run(1);
    EXPECT_FALSE(menus->IsPresenting());
}

TEST_F(MenuManagerTest, ATypeWithoutAScreenThrowsAndChangesNothing) {
    EXPECT_THROW(menus->PresentMenu(MenuType::Forge), InvalidArgument);
    EXPECT_EQ(menus->ActiveMenu()->Type(), MenuType::Entrance);
}

TEST_F(MenuManagerTest, AScreenThatComesBackFadesInAlsoWhileTheGameStandsStill) {
    Present(MenuType::Main);
    // The reference stays good through the changes below, because a screen that goes is switched
    // off and not destroyed.
    const auto& group = *Scene::Find("Main")->Get<CanvasGroup>();
    EXPECT_EQ(group.Alpha(), 1);
    Present(MenuType::InGame);
    EXPECT_FALSE(IsOn("Main"));

    Time::SetScale(0);
    Present(MenuType::Main);
    // Coming back starts a fade, unlike the first appearance. Input is let through until the fade
    // is over, about ten frames later.
    EXPECT_LT(group.Alpha(), 0.1f);
    EXPECT_FALSE(group.blocksInput);
    Run(10);
    EXPECT_EQ(group.Alpha(), 1);
    EXPECT_TRUE(group.blocksInput);
}

TEST_F(MenuManagerTest, APopupDoesNotKeepTheScreenBelowFromComingBack) {
    Present(MenuType::Main);
    Present(MenuType::InGame);
    Present(MenuType::Main);
    // The store arrives while Main is still fading in. The fade must reach its end all the same,
    // or Main would stay transparent and deaf to input.
    Present(MenuType::Store);  // before anything of the screen is seen
    menus->Pop();
    Run(60);
    const auto& group = *Scene::Find("Main")->Get<CanvasGroup>();
    EXPECT_EQ(group.Alpha(), 1);
    EXPECT_TRUE(group.blocksInput);
}

TEST_F(MenuManagerTest, AScreenCalledBackAtOnceStays) {
    Present(MenuType::Main);
    menus->PresentMenu(MenuType::InGame);
    // Main is sent away and called back before a frame has passed, so its leaving must not switch
    // it off or fade it out afterwards.
    menus->PresentMenu(MenuType::Main);
    Run(60);
    EXPECT_TRUE(IsOn("Main"));
    EXPECT_EQ(Scene::Find("Main")->alpha, 1);
}

TEST_F(MenuManagerTest, TheBackButtonClosesEverythingButTheFirstScreen) {
    // False means that nothing was closed: on the root screen, and while a change is still queued.
    EXPECT_FALSE(menus->HandleBackButton());
    menus->PresentMenu(MenuType::Store);
    EXPECT_FALSE(menus->HandleBackButton());  // it is on its way
    Run(2);
    EXPECT_TRUE(menus->HandleBackButton());
    EXPECT_EQ(menus->ActiveMenu()->Type(), MenuType::Entrance);
}
