/*
 * Drives a TutorialController by hand in a small world: a test game, a menu manager with two bare
 * screens and a service that counts its calls. Tests put tutorials into the player's record, build
 * the controller from it, and then let triggers, Update and dismissals decide which one is active.
 * The triggers lie in a static context, which belongs to no single controller. The last test needs
 * none of this and checks how TutorialPlaces moves positions to a larger screen.
 */
#include "Game/Tutorials/TutorialController.h"

#include <gtest/gtest.h>

#include "Engine/Core/Time.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/SceneFiles/Script.h"
#include "Framework/Core/ServiceBatch.h"
#include "Framework/Core/ServiceLocator.h"
#include "Game/Battle/BattlePause.h"
#include "Game/Content/PowerUpFactory.h"
#include "Game/Content/TutorialData.h"
#include "Game/Core/INotification.h"
#include "Game/Entities/Pools.h"
#include "Game/Interface/InterfaceScripts.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Interface/Tutorials/ShownTutorial.h"
#include "Game/Interface/Tutorials/TutorialPanel.h"
#include "Game/Player/Tickets.h"
#include "Tests/Support/NobodyAsks.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;
using namespace ZazaVediv::Framework;

namespace {

// Does nothing but count how often the game registers for notifications.
class Notifications : public AbstractService, public INotification {
  public:
    int timesRegistered = 0;

    void Init() override {}
    bool IsEnabled() const override { return true; }
    void SetEnabled(bool) override {}
    void RegisterNotificationService() override { ++timesRegistered; }
    void SetDailyLevelNotifications(double) override {}
};

// A menu without behaviour of its own. Its class name is what the scene template refers to with
// script=Screen.
class Screen : public MenuSystem::Menu {
  public:
    FIELDS_AND_BASE(Screen, MenuSystem::Menu)
};

class TutorialControllerTest : public testing::Test, public TestGame {
  protected:
    TutorialControllerTest() {
        // Scripts have to be registered before the template is instantiated, since it names them
        // as text.
        RegisterInterfaceScripts();
        Engine::RegisterScripts<Screen>();
        Engine::SceneTemplate::Put("Test/Menus", R"(
node Menus script=MenuManager _rootMenu=Main size=1080,1920
  node Main script=Screen type=Main off
  node Wall script=Screen type=Wall off
)");
        menus = Engine::SceneTemplate::Load("Test/Menus").Instantiate().Get<MenuSystem::MenuManager>();
        // The service and the fixture share one Notifications object, so a test can read its
        // count.
        ServiceLocator::Instance().LoadServices(
            ServiceBatch().Add<IComplianceService>(std::make_shared<NobodyAsks>()).Add<INotification>(notifications));
        Engine::Loop::RunFrame(false);  // the first screen comes up
    }

    // Adds a tutorial to the player's record.
    TutorialData& Add(const std::string& id, std::vector<std::string> conditions,
                      const std::string& completeWhen = {}) {
        // The record holds the tutorial by shared pointer, so the returned reference stays good
        // when more are added, and a test sees through it when the tutorial is completed. The kind
        // of dismissal chosen below is the one that Dismiss plays.
        auto tutorial = std::make_shared<TutorialData>();
        tutorial->id = id;
        tutorial->conditions = std::move(conditions);
        tutorial->dismissWhen = "tap_anywhere";
        tutorial->completeWhen = completeWhen;
        game.player.tutorials.push_back(tutorial);
        return *tutorial;
    }
    // Builds the controller anew from the record; one that was there before is destroyed first. It
    // returns the controller so that Update can follow in the same line.
    TutorialController& Begin() { return controller.emplace(game.player.tutorials); }
    // An empty text means that no tutorial runs. Begin has to come first.
    std::string Active() const { return controller->IsRunning() ? controller->ActiveTutorial()->id : ""; }
    static TutorialPanel* Panel() { return Engine::Scene::FindComponent<TutorialPanel>(); }
    // Raises the panel's event directly instead of sending a finger through the input, so a panel
    // must be there. Update then lets the controller act on it, which may already start the next
    // tutorial.
    void Dismiss() {
        Panel()->OnClickOther.Raise();
        controller->Update();
        Engine::Loop::RunFrame(false);  // the panel goes
    }
    static bool Has(const char* trigger) { return TutorialController::context.HasTrigger(trigger); }

    std::shared_ptr<Notifications> notifications = std::make_shared<Notifications>();
    MenuSystem::MenuManager* menus = nullptr;
    // Empty until Begin, so that a test can fill the record first, and can end the controller's
    // life early with reset.
    std::optional<TutorialController> controller;
};

}  // namespace

TEST_F(TutorialControllerTest, TutorialsFollowEachOtherAsTheirTriggersCome) {
    Add("Done", {}).isCompleted = true;
    // Stands before First in the record and yet comes after it: what counts is that both its
    // triggers are there. "wave" alone does not start it.
    Add("Late", {"after_First", "wave"});
    TutorialData& first = Add("First", {"after_Done"});
    Begin();
    int completions = 0;
    controller->OnComplete.Subscribe(nullptr, [&] { ++completions; }).Keep();
    controller->Update();
    EXPECT_EQ(Active(), "First");
    controller->context.AddTrigger("wave");
    EXPECT_EQ(Active(), "First");

    Dismiss();
    EXPECT_TRUE(first.isCompleted);
    EXPECT_EQ(Active(), "Late");  // at once, not a frame later
    EXPECT_NE(services.db.GetString("player").find(R"({"id":"First","isCompleted":true})"), std::string::npos);
    EXPECT_NE(services.analytics.events.back().find("tutorial_funnel step=0 type=First"), std::string::npos);
    // The controller reports completion when nothing is left to show, not after each tutorial, so
    // the count is still 0 here and becomes 1 after Late.
    EXPECT_EQ(completions, 0);
    Dismiss();
    EXPECT_EQ(Active(), "");
    EXPECT_EQ(completions, 1);
    controller->Update();
    EXPECT_FALSE(controller->IsEnabled());
}

TEST_F(TutorialControllerTest, TwoThatWaitForOneTriggerAreBothCompletedByIt) {
    TutorialData& a = Add("A", {}, "chest_gained");
    TutorialData& b = Add("B", {"after_A"}, "chest_gained");
    // Its trigger never comes, so one tutorial stays open and the controller is not finished when
    // A and B have been dismissed.
    Add("C", {"never"});
    Begin().Update();
    Dismiss();
    Dismiss();
    // Being dismissed and being completed are two things here. The dismissal already sets after_A
    // and after_B, which lets B follow A, while isCompleted waits for chest_gained.
    EXPECT_TRUE(Has("after_B"));
    EXPECT_FALSE(a.isCompleted || b.isCompleted);
    controller->context.AddTrigger("chest_gained");
    EXPECT_TRUE(a.isCompleted && b.isCompleted);
    EXPECT_TRUE(Has("B_completed"));
}

TEST_F(TutorialControllerTest, ATutorialWaitsForTheNextScreenToBeThere) {
    Add("Upgrade", {});
    Begin();
    menus->PresentMenu(MenuSystem::MenuType::Wall);
    // The new screen has been asked for, but no frame has run to bring it up, so Update must not
    // start anything yet.
    controller->Update();
    EXPECT_EQ(Active(), "");
    Engine::Loop::RunFrame(false);
    controller->Update();
    EXPECT_EQ(Active(), "Upgrade");
}

TEST_F(TutorialControllerTest, NobodyWaitsForATutorialWhoseMonsterIsNotThere) {
    // There is no monster in this world, so the tutorial is passed over and does not block Other.
    // It does not come up after Other either.
    Add("Strong", {}).monster = MonsterKind::strong;
    Add("Other", {});
    Begin().Update();
    EXPECT_EQ(Active(), "Other");
    Dismiss();
    EXPECT_EQ(Active(), "");
}

TEST_F(TutorialControllerTest, WhatATutorialHidAndStoppedComesBack) {
    Engine::SceneObject& button = Engine::SceneObject::Create("StoreButton");
    TutorialData& tutorial = Add("Pause", {});
    // The second name belongs to no object; a name that is not found must not disturb the rest.
    tutorial.hideUI = {"StoreButton", "Nothing"};
    tutorial.pauseGame = true;
    Begin().Update();
    EXPECT_FALSE(button.IsActive());
    EXPECT_EQ(Engine::Time::Scale(), 0);
    // Destroying the controller shows the button and sets the clock going at once, while the panel
    // takes one more frame to leave.
    controller.reset();  // the stage ends
    EXPECT_TRUE(button.IsActive());
    EXPECT_EQ(Engine::Time::Scale(), 1);
    Engine::Loop::RunFrame(false);
    EXPECT_EQ(Panel(), nullptr);
}

TEST_F(TutorialControllerTest, WhoeverAimsWhenTheGameStopsDoesNotShoot) {
    constexpr Engine::Vec2 kAim{540, 700};
    bool isShot = false;
    // Becomes true only for a finger that is lifted exactly where it aimed. So it stays false
    // whether the lifting is not reported at all or is reported at another place.
    Engine::Input::OnFingerUp
        .Subscribe(nullptr, [&](const Engine::Finger& finger) { isShot = finger.position == kAim; })
        .Keep();
    Engine::Input::Press(kAim);
    Engine::Loop::RunFrame(false);
    Add("Pause", {}).pauseGame = true;
    Begin().Update();
    Engine::Input::Release();
    Engine::Loop::RunFrame(false);
    EXPECT_FALSE(isShot);
}

TEST_F(TutorialControllerTest, ABattleThatIsPausedMeanwhileStaysStill) {
    // No stage is started in this fixture, so the pools and a status are set up by hand before the
    // pause begins.
    Pools::sharedInstance().SetAllPools();
    Pools::sharedInstance().game->ReplaceGameStatus(GameStatus::WAITING_INPUT);
    Add("Pause", {}).pauseGame = true;
    Begin().Update();
    BattlePause pause;
    // Two things now hold the clock: the tutorial and the pause. Dismissing the first must not set
    // the clock going while the second lasts.
    pause.Begin();
    Dismiss();
    EXPECT_EQ(Engine::Time::Scale(), 0);
}

TEST_F(TutorialControllerTest, GuidedUpgradesComeWithATicketAndTheirScreen) {
    Tickets::Add("chest_unlock");
    Add("UpgradeWall", {});
    Add("CloseWall", {"after_UpgradeWall"});
    Begin().Update();
    EXPECT_TRUE(Tickets::Has("chest_unlock")) << "the lesson's free chest outlasts a battle";
    // Starting the lesson gives the ticket for the wall and opens the Wall screen; the test itself
    // does neither.
    EXPECT_TRUE(Tickets::Has("wall"));
    EXPECT_EQ(menus->ActiveMenu()->Type(), MenuSystem::MenuType::Wall);
    Engine::Loop::RunFrame(false);
    Dismiss();
    Dismiss();
    // Both lessons together register for notifications once.
    EXPECT_EQ(notifications->timesRegistered, 1);
}

TEST_F(TutorialControllerTest, AStageBeginsWithWhatThePlayerHasReached) {
    // With the magic well at tier 4, the drill and poison tutorials are due and the blaster one is
    // not.
    commander.magicWell.currentTier = 4;
    game.world.emplace().stage.level = 1;
    Begin();
    // Left over from an earlier stage, as it were; the start of a stage has to clear it.
    controller->context.AddTrigger("stage_failed");
    TutorialController::InitializeGameStartTutorials(game);
    EXPECT_TRUE(Has("first_stage_started") && Has("drill_tutorial_started") && Has("poison_tutorial_started"));
    EXPECT_FALSE(Has("blaster_tutorial_started") || Has("stage_failed"));

    // The first use of a new power-up is free, once.
    TutorialData& introduction = Add("MeteorStrikeIntroduction2", {});
    // The stage in which the first power-up is unlocked, where the ticket for "meteor" is due as
    // long as its introduction is not completed.
    game.world->stage.level = PowerUpFactory::Instance().GetPowerUpUnlockStage(0);
    TutorialController::InitializeGameStartTutorials(game);
    EXPECT_TRUE(Tickets::Has("meteor"));
    Tickets::Remove("meteor");
    introduction.isCompleted = true;
    TutorialController::InitializeGameStartTutorials(game);
    EXPECT_FALSE(Tickets::Has("meteor") || Tickets::Has("lightning"));

    // So is one that was earned and not had, until it is.
    Tickets::SetOwed("lightning", true);
    // The first round hands out the ticket that is owed. Then it is removed, and the second round,
    // with nothing else changed, must hand out none.
    for (const bool isFree : {true, false}) {
        TutorialController::InitializeGameStartTutorials(game);
        EXPECT_EQ(Tickets::Has("lightning"), isFree);
        Tickets::Remove("lightning");
    }
}

TEST(TutorialPlacesTest, PlacesFollowTheSideThatTheyBelongTo) {
    TutorialData tutorial;
    tutorial.popupPosition = {10, 20};
    tutorial.arrowPosition = {10, 20};
    tutorial.buttonRect = {10, 20, 300, 100};
    tutorial.highlightRects = {{100, 200, 50, 60}};
    const Engine::Vec2 screen{1242, 2208};

    // The menus are laid out for 1080 by 1920, so this screen has 162 more in width and 288 more
    // in height. Highlights move by half of that: 100 + 81 = 181 and 200 + 144 = 344. The popup is
    // measured from the middle and stays.
    const TutorialPlaces centred(tutorial, screen);
    EXPECT_EQ(centred.popup, (Engine::Vec2{10, 20}));
    EXPECT_EQ(centred.highlights[0], (Engine::Rect{181, 344, 50, 60}));

    tutorial.isAlignedToRight = true;
    // Now the positions count from the right edge, which lies 1242 / 2 = 621 from the middle. The
    // arrow comes to 621 - 10 = 611, the button to 621 - 10 - 150 = 461, with half its width taken
    // off. Heights grow by the full 288, so 20 becomes 308. Highlights move by all of the surplus:
    // 100 + 162 = 262 and 200 + 288 = 488.
    const TutorialPlaces right(tutorial, screen);
    EXPECT_EQ(right.popup, (Engine::Vec2{161, 308}));
    EXPECT_EQ(right.arrow, (Engine::Vec2{611, 308}));
    EXPECT_EQ(right.button, (Engine::Rect{461, 308, 300, 100}));
    EXPECT_EQ(right.highlights[0], (Engine::Rect{262, 488, 50, 60}));

    tutorial.isAlignedToLeft = true;  // wins
    // Both flags are set at this point. The popup mirrors the x of the right side, -161 for 161,
    // and the highlight keeps the place that it was given.
    const TutorialPlaces left(tutorial, screen);
    EXPECT_EQ(left.popup, (Engine::Vec2{-161, 308}));
    EXPECT_EQ(left.highlights[0], (Engine::Rect{100, 200, 50, 60}));
}
