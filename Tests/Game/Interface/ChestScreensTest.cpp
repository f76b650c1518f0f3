/*
 * Tests the screens that open chests and award badges: the reward is paid to the player, while the
 * purse on display counts up as coins and diamonds reach it. The fixture builds the screens, sets
 * a clock of its own and fills the object pool with what flies. Tests set the player's data,
 * present a screen, run frames and compare things that may differ for a while: the player's data,
 * the numbers on display and the saved state. Taps, other screens and a restart in the middle must
 * not make a reward pay twice.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/Button.h"
#include "Game/Core/ObjectPool.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Player/Tickets.h"
#include "Game/Services/ChestService.h"
#include "Game/Tutorials/TutorialController.h"
#include "Tests/Support/TestGame.h"
#include "Tests/Support/TestScreens.h"

using namespace Engine;
using namespace ZazaVediv::Plonko;
using MenuSystem::MenuType;

namespace {

class ChestScreensTest : public testing::Test, public TestGame {
  protected:
    void SetUp() override {
        Clock::Use(&clock);
        RegisterTestScreens();
        SceneTemplate::Put("Test/Screens", R"(
node Menus size=1080,1920 scale=0.014375 script=MenuManager _rootMenu=Main
  node Main script=PlainScreen type=Main off
  use Screens/StageCompleted
  use Screens/ChestPopUp
  use Screens/ChestOpenPopUp
  use Screens/BadgeGainPopup
  node Store script=PlainScreen type=Store overlay off
  node Share size=1080,1920 script=PlainScreen type=Share overlay off
)");
        SceneObject& scene = *Scene::Find("Scene");
        screens = SceneTemplate::Load("Test/Screens").Instantiate(&scene).Get<MenuSystem::MenuManager>();
        ObjectPool& pool = ObjectPool::GetInstance();
        // The pool is shared, and the flying coins and diamonds come from it, so it gets its home
        // and its stock before any of these screens opens.
        pool.Init(scene);
        pool.RegisterObject("Prefab/Particles/coin", "Coin", 1, true);
        pool.RegisterObject("Prefab/Particles/diamond", "Diamond", 1, true);
        pool.RegisterObject("Prefab/Orb", "Orb", 1, true);
        Run(2);
    }
    // The clock is a member of this fixture, so the engine must stop using it before it is gone.
    ~ChestScreensTest() override { Clock::Use(nullptr); }

    static void Run(int frames) {
        while (frames-- > 0) Loop::RunFrame(false);
    }
    void Present(MenuType type) {
        screens->PresentMenu(type);
        // A screen comes up in a later frame than the request, so checks may follow only after
        // these two.
        Run(2);
    }
    static void Tap(const char* name) {
        TapOn(*Scene::Find(name));
        Run(1);
    }
    auto Flown() const { return std::ranges::count(services.audio.effects, "prizecount"); }
    static bool IsOn(const char* name) { return Scene::Find(name); }
    MenuType Front() const { return screens->ActiveMenu()->Type(); }

    SetClock clock{DateTime({2024, 5, 1, 10}, DateTime::Kind::Utc).Ticks()};
    MenuSystem::MenuManager* screens = nullptr;
};

}  // namespace

TEST_F(ChestScreensTest, WhatTheChestHoldsIsPaidAtOnceAndThenFliesHome) {
    // Holds 250 gold and 3 diamonds, which add to the 1000 and 40 the player starts with. The last
    // field marks the chest that this screen opens.
    game.player.chests = {{5, 250, 3, true}};
    Present(MenuType::StageCompleted);
    EXPECT_EQ(game.player.softCurrency, 1250);
    EXPECT_EQ(game.player.hardCurrency, 43);
    EXPECT_EQ(PlayerUtils::GetChestCount(), 0);
    EXPECT_FALSE(IsOn("HomeButtonStageCompleted"));
    Run(3 * 60 + 5);
    EXPECT_TRUE(IsOn("HomeButtonStageCompleted"));
    EXPECT_EQ(Flown(), 0);
    // The data has the gold already, but the display waits for the coins: the first one brings
    // 100, and the last one completes the 250.
    EXPECT_EQ(ReadUi("purse.gold"), "1000");
    while (Flown() == 0) Run(1);
    EXPECT_EQ(ReadUi("purse.gold"), "1100");
    Run(2 * 60);
    EXPECT_EQ(Flown(), 6);  // three coins and three diamonds
    EXPECT_EQ(ReadUi("purse.gold") + " " + ReadUi("purse.diamonds"), "1250 43");
    EXPECT_EQ(Scene::Find("gold")->GetInChildren<Label>()->text, "250");

    // The share screen comes and goes, and all stays as it is.
    Tap("ShareButton");
    EXPECT_EQ(Front(), MenuType::Share);
    screens->Pop();
    Run(200);
    EXPECT_TRUE(IsOn("HomeButtonStageCompleted"));
    EXPECT_EQ(Flown(), 6);
    EXPECT_EQ(game.player.softCurrency, 1250);
}

TEST_F(ChestScreensTest, ANewBallStaysBehindWhatComesOverTheScreen) {
    game.player.chests = {{5, 250, 3, true}};
    commander.barracks.maxUnits = 9;  // the army has room for it
    Present(MenuType::StageCompleted);
    Run(4 * 60);
    const auto front = [] { return Camera::ObjectsAt({}).front()->GetInParents<PooledObject>() != nullptr; };
    EXPECT_TRUE(front());
    Tap("ShareButton");
    Run(2);
    EXPECT_FALSE(front());
}

TEST_F(ChestScreensTest, ATapSkipsToTheEnd) {
    game.player.chests = {{5, 250, 3, true}};
    Present(MenuType::StageCompleted);
    Run(30);
    Tap("chestAnimator");
    EXPECT_TRUE(IsOn("HomeButtonStageCompleted"));
    EXPECT_EQ(Scene::Find("gold")->GetInChildren<Label>()->text, "250");
    EXPECT_EQ(ReadUi("purse.gold"), "1250");
    Run(120);
    EXPECT_EQ(Flown(), 0);
}

TEST_F(ChestScreensTest, EachVictoryOpensItsOwnChest) {
    game.player.chests = {{5, 250, 3, true}};
    Present(MenuType::StageCompleted);
    Run(30);
    screens->PresentMenu(MenuType::Main);
    Tap("chestAnimator");  // ends the show while the player is leaving already
    Run(30);
    game.player.chests = {{6, 3000, 3, true}};
    Present(MenuType::StageCompleted);
    // 1000 + 250 + 3000: the first chest is paid once, although the tap came while its screen was
    // closing.
    EXPECT_EQ(game.player.softCurrency, 4250);
    Run(10 * 60);
    EXPECT_EQ(Scene::Find("goldIcon")->LocalScale().x, 1);  // many coins have made it jump

    // What covers it while it opens gives nobody an older one.
    screens->PresentMenu(MenuType::Main);
    Run(30);
    // Only the second chest is marked, so the first has to stay in the player's data, even after
    // the store has covered the screen and gone.
    game.player.chests = {{6, 100, 3}, {7, 250, 3, true}};
    Present(MenuType::StageCompleted);
    Run(30);
    screens->PresentMenu(MenuType::Store);
    Run(30);
    screens->Pop();
    Run(30);
    EXPECT_EQ(PlayerUtils::GetChestCount(), 1);
    EXPECT_TRUE(IsOn("HomeButtonStageCompleted"));
}

// Ten minutes before the oldest chest unlocks.
TEST_F(ChestScreensTest, OpeningNowCostsDiamondsOnlyWhenThereIsAChest) {
    // One diamond is too few for the ten minutes left, and two are enough. A ticket opens the
    // chest and leaves the diamonds alone, and without a chest nothing is taken.
    const struct {
        int chests, diamonds;
        bool ticket;
        MenuType front;
        int left;
    } cases[] = {
        {1, 2, false, MenuType::ChestOpenPopUp, 0},
        {1, 1, false, MenuType::Store, 1},
        {1, 1, true, MenuType::ChestOpenPopUp, 1},
        {0, 2, false, MenuType::ChestPopUp, 2},
    };
    for (const auto& each : cases) {
        game.player.chests = {{1, 100, 0}};
        // The first call starts the wait of 10800 seconds, and the second one takes in that all
        // but 600 of them have passed.
        ChestService::Instance().CheckChestState();
        clock.Advance(10800 - 600);
        ChestService::Instance().CheckChestState();
        // In the case without a chest it goes only now, after the service has seen it, so the
        // button has to look again.
        game.player.chests.resize(each.chests);
        game.player.hardCurrency = each.diamonds;
        if (each.ticket) Tickets::Add("chest_unlock");
        Present(MenuType::ChestPopUp);
        Tap("OpenWithHardCurrencyButton");
        EXPECT_EQ(Front(), each.front);
        EXPECT_EQ(game.player.hardCurrency, each.left);
        EXPECT_FALSE(Tickets::Has("chest_unlock"));
        while (Front() != MenuType::Main) screens->Pop();
        Run(90);  // whoever taps on there spends no diamonds
        // Removes the stored chest state, so that the next case starts its own wait.
        services.db.DeleteAll();
    }
}

TEST_F(ChestScreensTest, OpeningNowIsPaidWithTheOpeningAndOnce) {
    game.player.chests = {{1, 100, 0}, {2, 100, 0}};
    ChestService::Instance().CheckChestState();
    Present(MenuType::ChestPopUp);
    // Raises the click without running a frame, so that a Pop or a second click can come before
    // the chest screen.
    const auto click = [] { Scene::Find("OpenWithHardCurrencyButton")->Get<Button>()->OnClick.Raise(); };
    for (const bool withTicket : {true, false}) {
        if (withTicket) Tickets::Add("chest_unlock");
        click();
        screens->Pop();  // before the chest is there
        Run(2);
        EXPECT_EQ(Front(), MenuType::ChestPopUp);
        EXPECT_EQ(game.player.hardCurrency, 40);
        EXPECT_EQ(PlayerUtils::GetChestCount(), 2);
        EXPECT_EQ(ReadUi("treasury.noChest"), "False");
        EXPECT_EQ(Tickets::Has("chest_unlock"), withTicket);
        Tickets::Remove("chest_unlock");
    }
    click();
    // The second click in the same frame must not pay again: the full three hours cost 30 once,
    // and 40 - 30 = 10.
    click();
    Run(2);
    EXPECT_EQ(Front(), MenuType::ChestOpenPopUp);
    EXPECT_EQ(ReadUi("purse.diamonds"), "10");
    for (const PlayerData& player : {game.player, PlayerUtils::Load()}) {  // now, and after a crash
        EXPECT_EQ(player.hardCurrency, 10);
        EXPECT_EQ(player.softCurrency, 1100);
        EXPECT_EQ(player.chests.size(), 1);
    }
}

TEST_F(ChestScreensTest, AFreeOpeningIsKeptForAChestThatIsLocked) {
    game.player.chests = {{1, 100, 0}};
    ChestService::Instance().CheckChestState();
    Tickets::Add("chest_unlock");
    for (const bool isLocked : {true, false}) {
        Present(MenuType::ChestPopUp);
        // The trigger belongs to a locked chest only; the 10800 seconds added at the end of the
        // first round unlock it for the second.
        EXPECT_EQ(TutorialController::context.HasTrigger("locked_chest_visible"), isLocked);
        screens->Pop();
        clock.Advance(10800);
        ChestService::Instance().CheckChestState();
    }
    Present(MenuType::ChestPopUp);
    Tap("OpenButtonStage");
    EXPECT_EQ(Front(), MenuType::ChestOpenPopUp);
    EXPECT_EQ(PlayerUtils::GetChestCount(), 0);
    // An unlocked chest opens for nothing, so the ticket stays.
    EXPECT_TRUE(Tickets::Has("chest_unlock"));
}

TEST_F(ChestScreensTest, AChestEarnedByWatchingStaysUnlockedUntilItOpens) {
    game.player.chests = {{1, 100, 0}};
    services.ads.hasRewardedVideo = true;
    Present(MenuType::ChestPopUp);
    screens->ActiveMenu()->Object().Find("WatchRewardedButton")->Get<Button>()->OnClick.Raise();
    // The program ends here, and starts again.
    ChestService next;
    // A second service has only the stored state to go by, and no frame has run since the click,
    // so the unlocking must be saved at the click itself.
    next.CheckChestState();
    EXPECT_EQ(next.GetChestStatus(), ChestStatus::READY_TO_UNLOCK);

    Run(2);
    EXPECT_EQ(Front(), MenuType::ChestOpenPopUp);
    EXPECT_EQ(game.player.softCurrency, 1100);
    // The stored state must go when the chest opens, or it would outlast the chest it belongs to.
    EXPECT_FALSE(services.db.HasKey("cheststate"));
}

TEST_F(ChestScreensTest, ABadgePaysOnceAndItsDiamondsFlyHome) {
    game.player.userGainedNewBadge = 7;
    game.player.currentTournamentBadge = 55;
    const int reward = PlayerUtils::GetHardCurrencyForCurrentBadge();
    ASSERT_GT(reward, 0);
    Present(MenuType::BadgeGainPopup);
    EXPECT_EQ(game.player.hardCurrency, 40 + reward);
    EXPECT_EQ(PlayerUtils::LastBadgeGained(), 0);
    EXPECT_FALSE(IsOn("OkButton"));
    Run(4 * 60);
    // One diamond flies for each full ten of the reward, and at least one: 25 would give 2, and 4
    // would give 1.
    EXPECT_EQ(std::ranges::count(services.audio.effects, "diamondgain"), std::max(reward / 10, 1));

    // It looks the same when the player comes back from sharing it.
    Tap("ShareButton");
    screens->Pop();
    Run(60);
    // The rank is still shown, although the gained badge was cleared from the player's data when
    // it was paid.
    EXPECT_EQ(Scene::Find("Rank")->Get<Label>()->text, "7");
    EXPECT_EQ(game.player.hardCurrency, 40 + reward);
    Tap("OkButton");
    EXPECT_EQ(Front(), MenuType::Main);

    // Without a badge there is nothing but the buttons, at once when the player taps.
    game.player.currentTournamentBadge = 0;
    Present(MenuType::BadgeGainPopup);
    Tap("BadgeName");
    EXPECT_TRUE(IsOn("OkButton"));
    EXPECT_EQ(game.player.hardCurrency, 40 + reward);
}
