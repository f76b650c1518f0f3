/*
 * Starts the whole game with an empty data folder and a hidden screen, goes into the first stage,
 * and then ends that stage in different ways: lost, won, left or with the window closed. Time
 * passes only while a test runs frames, so the number of frames between two steps decides which
 * moment is looked at. The tests then compare the menu in front, the clock, the scene and the
 * player's record, both as held in memory and as loaded from storage. The game lives in singletons
 * and static members that the tests change freely, so no test may count on what another one left
 * there.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Time.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/DrawOrder.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Services/Analytics/AnalyticsService.h"
#include "Framework/Services/Analytics/MockAnalyticsAdapter.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Battle/Commander/MageController.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Enemies/WallDamage.h"
#include "Game/Battle/GameController.h"
#include "Game/Battle/StageEnd/ChestContent.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Content/TutorialData.h"
#include "Game/Core/GameServices.h"
#include "Game/Entities/Pools.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Interface/Tutorials/TutorialPanel.h"
#include "Game/Main.h"
#include "Game/Player/Currency.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Player/PlayerUtilsUpgrades.h"
#include "Game/Start.h"
#include "Game/Tutorials/TutorialController.h"
#include "Game/Values/UiUtils.h"
#include "Tests/Support/FirstQuestions.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestScreens.h"

using namespace ZazaVediv;
using namespace ZazaVediv::Plonko;
using MenuSystem::MenuType;

// The real game of a new player, who is in the first stage without a tap.
class StageEndTest : public testing::Test {
  protected:
    // The folder is redirected before the game starts, so that nothing is read or written
    // elsewhere; being empty, it makes the player a new one. If the battle is not in front after
    // 200 frames, the fatal assertion keeps the body of the test from running.
    void SetUp() override {
        Engine::Folders::KeepAllIn(data.Path());
        Engine::Screen::OpenHidden();
        StartGame();
        AnswerFirstQuestions();
        Run(200);
        ASSERT_EQ(Front(), MenuType::InGame);
    }
    // Zero or a negative number runs no frame.
    static void Run(int frames) {
        while (frames-- > 0) Engine::Loop::RunFrame(false);
    }
    // The object has to exist, as the result of Find is used unchecked. Where the first frames
    // after a tap matter, the tests call TapOn and count the frames themselves.
    static void Tap(const char* name) {
        TapOn(*Engine::Scene::Find(name));
        Run(150);  // clouds
    }
    static MenuType Front() { return Main::Instance().Menus().ActiveMenu()->Type(); }
    // The wave index is moved to its end before the damage is dealt, so that no further wave is
    // due when the enemies die. The victory itself takes frames, which the caller has to run.
    static void KillLastWave() {
        PlayerUtils::GetGame().world->stage.currentWaveIndex = PlayerUtils::GetWaveCount();
        for (const ZazaVediv::Plonko::Entity enemy :
             Pools::sharedInstance().game->GetGroup(GameMatcher::Enemy).GetEntities())
            enemy.health().ApplyDamage(100000);
    }

    // A new fixture is made for each test, and with it a new folder, which has to outlast the
    // game's use of it.
    TemporaryFolder data;
};

PROCESS_EACH(StageEndTest);

TEST_F(StageEndTest, ALostFirstStageIsTriedAgain) {
    Main::Instance().FailTutorialLevel();
    Run(150);
    ASSERT_EQ(Front(), MenuType::TryAgain);
    // The battle's status is gone as soon as the stage is lost, and is there again once the next
    // try has begun.
    EXPECT_FALSE(Pools::sharedInstance().game->hasGameStatus());
    TapOn(*Engine::Scene::Find("OkButtonStage"));
    // Five frames are too few for the clouds to do their work, so this looks between the two
    // screens. Tap would run 150 frames and miss it.
    Run(5);
    EXPECT_FALSE(Engine::Scene::Find("InGame"));  // the village is still seen
    Run(150);
    EXPECT_EQ(Front(), MenuType::InGame);
    EXPECT_EQ(PlayerUtils::GetCurrentStage(), 1);
    EXPECT_TRUE(Pools::sharedInstance().game->hasGameStatus());
}

// The crumbs of the wall fly on for a while, but not in front of the clouds.
TEST_F(StageEndTest, TheInterfaceHidesWhatHappensOnTheBoard) {
    // The crumbs are set off before the game is over, so that they are still in flight 30 frames
    // later. The ASSERT_NE below makes sure that there is something to compare.
    EnemyHitWallAnimation("standard", {0, 0, Constants::ENEMY_Z});
    Main::Instance().GameOver();
    Run(30);
    Engine::DrawOrder order;
    order.Collect(Engine::Scene::Root(), Engine::DrawOrder::For::Drawing);
    // Gives the first place with that name, or the end of the list. What comes earlier in the list
    // is drawn earlier and so lies behind, which is why two places can be compared with "less
    // than".
    const auto placeOf = [&](const char* name) {
        return std::ranges::find(order.places, name, [](const auto& place) { return place.object->name; });
    };
    ASSERT_NE(placeOf("EnemyHitWallParticle"), order.places.end());
    EXPECT_LT(placeOf("EnemyHitWallParticle"), placeOf("Interface"));
}

TEST_F(StageEndTest, TheWallBreaksOnBothSidesOfAWalkingCommander) {
    Pools& pools = Pools::sharedInstance();
    // The commander is sent towards x = 4 and dies 12 frames later, still on his way. The two
    // bounds further down prove that he had left x = 1 behind and had not arrived, so a ruin at
    // his x cannot have been put at his goal instead.
    pools.common->ReplaceMagePosition({4, -11.38f, 10}, 0.4f, true, nullptr);
    Run(12);
    pools.game->commanderEntity().health().ApplyDamage(1000);
    Run(5);
    const float commander = MageController::GetMageInstance().Position().x;
    EXPECT_GT(commander, 1);
    EXPECT_LT(commander, 3.9f);
    EXPECT_EQ(Engine::Scene::FindByTag("Ruin")->Position().x, commander);
}

// What the battle explains is seen there.
TEST_F(StageEndTest, ATutorialOfTheBattleWaitsForThePauseToEnd) {
    auto tutorial = std::make_shared<TutorialData>(TutorialData{.id = "ChestGained", .type = "game"});
    tutorial->conditions = {"late"};
    tutorial->pauseGame = true;
    // Replaces the controller of the running stage, so that this tutorial is the only one that can
    // come up.
    GameController::tutorialController = std::make_unique<TutorialController>(TutorialController::Tutorials{tutorial});
    Main::Instance().Menus().PresentMenu(MenuType::Pause);
    Run(30);
    // The trigger comes while the pause menu is in front. It has to be remembered, as nothing adds
    // it again after the menu is popped.
    TutorialController::context.AddTrigger("late");
    Run(30);
    EXPECT_FALSE(GameController::tutorialController->IsRunning());
    Main::Instance().Menus().Pop();
    Run(30);
    EXPECT_TRUE(GameController::tutorialController->IsRunning());
    // The pause menu is gone by now, so it is the tutorial's pauseGame that holds the clock.
    EXPECT_EQ(Engine::Time::Scale(), 0);
}

// Who loses in the moment in which a tutorial comes up finds neither its panel nor a standing clock in the village.
TEST_F(StageEndTest, ATutorialLeavesWithItsStage) {
    auto tutorial = std::make_shared<TutorialData>(TutorialData{.id = "ChestGained", .type = "game"});
    tutorial->conditions = {"late"};
    tutorial->pauseGame = true;
    GameController::tutorialController = std::make_unique<TutorialController>(TutorialController::Tutorials{tutorial});
    TutorialController::context.AddTrigger("late");
    // No frame has run since the trigger: the tutorial starts, and stops the clock, within
    // AddTrigger.
    ASSERT_EQ(Engine::Time::Scale(), 0);
    Main::Instance().GameOver();
    Run(150);
    EXPECT_EQ(Front(), MenuType::StageFailed);
    EXPECT_EQ(Engine::Time::Scale(), 1);
    EXPECT_EQ(Engine::Scene::FindComponent<TutorialPanel>(), nullptr);
    // A tutorial that was cut off does not count as seen.
    EXPECT_FALSE(tutorial->isCompleted);
}

TEST_F(StageEndTest, HalfOfTheChestsGoldComesAgainAsABonus) {
    PlayerUtils::AddSkipRV();  // no video has to be watched for it
    StageUtils::DropChest(75, 0, 1);
    // A chest that was paid out leads to the StageCompleted screen with its bonus. Without one, as
    // in SoIsOneWhoseChestGotAway, the stage ends on StagePassed.
    StageUtils::Stage().chest->hasKey = true;
    StageUtils::RewardChest();
    Main::Instance().CompleteStage();
    Run(300);
    ASSERT_EQ(Front(), MenuType::StageCompleted);
    TapOn(*Engine::Scene::Find("WatchRewardedButton"));
    // Half of 75 is 37.5 and loses its fraction, so 75 + 37 = 112 are expected. Load reads what is
    // stored, right after the tap; the later check of the held currency shows that the bonus is
    // not paid a second time.
    EXPECT_EQ(PlayerUtils::Load().softCurrency, 75 + 37);  // whatever happens next
    Run(150);
    EXPECT_EQ(Front(), MenuType::Main);
    EXPECT_EQ(PlayerUtils::GetCurrency(Currency::Soft), 75 + 37);
}

// The lesson about the barracks comes also to who leaves before the first coin has turned.
TEST_F(StageEndTest, AFirstVictoryIsFollowedByItsLesson) {
    PlayerUtils::SetCurrentStage(2);
    StageUtils::DropChest(400, 5, 1);
    StageUtils::Stage().chest->hasKey = true;
    StageUtils::RewardChest();
    Main::Instance().CompleteStage();
    while (!Engine::Scene::Find("HomeButtonStageCompleted")) Run(1);
    // The loop above stops in the first frame that has the button. A fixed number of frames could
    // let the coins turn before the tap and miss the case.
    Tap("HomeButtonStageCompleted");
    ASSERT_EQ(Front(), MenuType::Main);
    EXPECT_NE(Engine::Scene::FindComponent<TutorialPanel>(), nullptr);
}

// The name goes on from the test before: without a chest the lesson has to come as well, though by
// another screen with another home button.
TEST_F(StageEndTest, SoIsOneWhoseChestGotAway) {
    PlayerUtils::SetCurrentStage(2);
    Main::Instance().CompleteStage();
    Run(250);
    ASSERT_EQ(Front(), MenuType::StagePassed);
    Tap("HomeButton");
    ASSERT_EQ(Front(), MenuType::Main);
    EXPECT_NE(Engine::Scene::FindComponent<TutorialPanel>(), nullptr);
}

TEST_F(StageEndTest, AReportThatFailsStopsNothing) {
    // Says that it is ready and then throws at each event; the other methods do nothing.
    struct Broken : Framework::IAnalyticsAdapter {
        std::string GetImplementationId() const override { return "broken"; }
        void SetService(Framework::IAnalyticsService*) override {}
        void Start() override {}
        bool IsReady() const override { return true; }
        void Enable(bool) override {}
        void TrackEvent(const std::string&, const Framework::EventData&) override {
            throw Engine::InvalidOperation("");
        }
        void TrackRevenue(int, const Framework::EventData&) override {}
        Framework::AnyValue CreateServerRevenueEvent(int, const Framework::EventData&) override { return {}; }
        void AddConfigFromContext(const std::string&, ValueFactory) override {}
        void RemoveConfigFromContext(const std::string&) override {}
        void DestroyAnalyticsData() override {}
    };
    // Begins to watch before the adapter is added, so that its first exception is counted too.
    const LogWatch log;
    dynamic_cast<Framework::AnalyticsService&>(GameServices::GetAnalytics()).Add(std::make_shared<Broken>());

    // The last blow also brings the commander a new level, which is reported at once.
    PlayerUtils::SetXPTo(PlayerUtils::GetXpRequiredForNextLevel() - 1, false);
    KillLastWave();
    Run(600);
    ASSERT_EQ(Front(), MenuType::StagePassed);
    EXPECT_EQ(PlayerUtils::GetCommanderLevel(), 2);
    Tap("HomeButton");
    ASSERT_EQ(Front(), MenuType::Main);

    // Exactly the price of the wall, so that a purchase that went through leaves 0.
    PlayerUtils::SetCurrency(Currency::Soft, PlayerUtils::GetGame().player.commander.wall.price, true);
    const int tier = PlayerUtils::GetWallLevel();
    Main::Instance().Menus().PresentMenu(MenuType::Wall);
    Run(3);
    Engine::Scene::Find("WallBuyButton")->Get<Engine::Button>()->OnClick.Raise();
    EXPECT_EQ(PlayerUtils::GetWallLevel(), tier + 1);
    EXPECT_EQ(PlayerUtils::GetCurrency(Currency::Soft), 0);
    // Without this the test would also pass if the adapter were never called. More than three
    // logged exceptions prove that events reached it and that the game went on after each.
    EXPECT_GT(log.Count(Engine::Log::Channel::Exception), 3);
}

// The window is closed in the first frame of each.
class ClosedAfterVictoryTest : public StageEndTest, public testing::WithParamInterface<GameStatus> {};

INSTANTIATE_TEST_SUITE_P(Moments, ClosedAfterVictoryTest,
                         testing::Values(GameStatus::STAGE_ENDED, GameStatus::GAME_OVER),
                         [](const auto& moment) { return Engine::EnumName(moment.param); });

PROCESS_EACH(ClosedAfterVictoryTest);

TEST_P(ClosedAfterVictoryTest, TheVictoryIsReportedOnce) {
    struct Reports : Framework::MockAnalyticsAdapter {
        void TrackEvent(const std::string& name, const Framework::EventData& event) override {
            // Appends the first value of the event and a space. A second report would read
            // "success success " and a lost one would leave nothing, so one comparison checks both
            // the number and the result. The event must have at least one entry.
            if (name == "endgame") ends += *event.front().second + " ";
        }
        std::string ends;
    };
    const auto reports = std::make_shared<Reports>();
    dynamic_cast<Framework::AnalyticsService&>(GameServices::GetAnalytics()).Add(reports);
    KillLastWave();
    // Stops in the first frame with the wanted status, or after 100 frames, so that a status that
    // does not come cannot hang the test.
    for (int i = 0; i < 100 && !Turn::Is(*Pools::sharedInstance().game, GetParam()); ++i) Run(1);
    Engine::Loop::Close();
    EXPECT_EQ(reports->ends, "success ");
}

TEST_F(StageEndTest, ACaughtChestIsKeptWhicheverWayTheStageIsLeft) {
    // "stored" is what a new start would load, "held" is what the running game counts. They differ
    // while a caught chest waits for its stage to be left.
    const auto expectChests = [](int stored, int held, const char* when) {
        EXPECT_EQ(PlayerUtils::Load().chests.size(), stored) << when;  // what a kill leaves
        EXPECT_EQ(PlayerUtils::GetChestCount(), held) << when;
    };
    const auto catchOne = [] {
        StageUtils::DropChest(0, 5, 5);
        StageUtils::KeepChest(*Pools::sharedInstance().game);
    };
    catchOne();
    expectChests(0, 0, "caught in a stage that can't be left");
    // A later stage and finished tutorials turn this into a stage that can be left, so from here
    // on a caught chest is stored at once.
    PlayerUtils::GetGame().player.stageLevel = 5;
    for (const auto& tutorial : PlayerUtils::GetTutorials()) tutorial->isCompleted = true;
    catchOne();
    expectChests(1, 0, "caught");
    // The chest was dropped with 0 gold, so the amount that is stored has been filled in by the
    // game.
    EXPECT_GT(PlayerUtils::Load().chests[0].softCurrency, 0);

    Main::Instance().Menus().PresentMenu(MenuType::Pause);
    Run(5);
    Tap("RestartButton");
    // Leaving the stage moves the chest into the held ones without storing it again: held goes
    // from 0 to 1, stored stays at 1.
    expectChests(1, 1, "begun anew");
    catchOne();
    Main::Instance().Menus().PresentMenu(MenuType::Pause);
    Run(5);
    Tap("HomeButton");
    ASSERT_EQ(Front(), MenuType::Main);
    expectChests(2, 2, "gone home");

    Main::Instance().PlayBehindClouds();
    Run(150);
    catchOne();
    // Removed so that the check at the end can only succeed if closing the window writes the key
    // anew.
    GameServices::GetDB().Remove("cheststate");
    Engine::Loop::Close();
    expectChests(3, 3, "window closed");
    EXPECT_TRUE(GameServices::GetDB().HasKey("cheststate")) << "the time to unlock begins now";
}

TEST_F(StageEndTest, WhatIsOpenedInTheLastMomentStopsNoLaterStage) {
    // The menu opens right before the stage is lost, with no frame between. Each round ends in a
    // new battle, from which the next one starts.
    for (const MenuType opened : {MenuType::Store, MenuType::Pause, MenuType::HeroInfo}) {
        Main::Instance().Menus().PresentMenu(opened);
        Main::Instance().FailTutorialLevel();
        Run(150);
        ASSERT_EQ(Front(), MenuType::TryAgain);
        EXPECT_EQ(Engine::Time::Scale(), 1) << static_cast<int>(opened);
        EXPECT_FALSE(Engine::Scene::Find("InGame")) << static_cast<int>(opened);
        Tap("OkButtonStage");
        EXPECT_EQ(Front(), MenuType::InGame);
        // The new battle takes input, so no pause from the round's menu has been carried over.
        EXPECT_EQ(Pools::sharedInstance().game->gameStatus().value, GameStatus::WAITING_INPUT);
    }
}
