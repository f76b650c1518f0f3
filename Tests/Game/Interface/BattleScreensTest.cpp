/*
 * Plays battles and taps through their screens, to check that the menus and the turns of the
 * battle stay in step. The fixture builds the menus, starts a battle and runs it until it waits
 * for the player. From there the tests tap buttons by path, advance frames and compare the front
 * menu, the battle's status and the time scale. Some changes come only with the next frame, so the
 * frames run between a tap and a check are part of what is tested.
 */
#include <gtest/gtest.h>

#include <set>

#include "Engine/Core/Time.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/Button.h"
#include "Game/Battle/PowerUps/PowerUpCharges.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Content/PowerUpFactory.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Player/Currency.h"
#include "Game/Player/PlayerUtils.h"
#include "Tests/Support/HeadlessBattle.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TestScreens.h"

using namespace Engine;
using namespace ZazaVediv::Plonko;
using MenuSystem::MenuType;
using enum GameStatus;

namespace {

// Ends in a slash, so the name of a child can follow directly.
const std::string kMeteor = "InGame/controls/PowerUpContainer/powerUpManager/meteor/";

// A battle of stage 12 with its screens, touched by a finger.
class BattleScreensTest : public testing::Test {
  protected:
    void SetUp() override {
        RegisterTestScreens();
        SceneTemplate::Put("Test/Screens", R"(
node Menus size=1080,1920 scale=0.014375 script=MenuManager,PurchaseInformationController _rootMenu=InGame
  : _menuManager=.
  use Screens/InGame
  use Screens/Pause
  use Screens/PurchaseInformation
  node Store script=PlainScreen type=Store overlay off
)");
        screens = SceneTemplate::Load("Test/Screens").Instantiate(Scene::Find("Scene")).Get<MenuSystem::MenuManager>();
        battle.Start(1);
        battle.Run(1);
        RunTo(WAITING_INPUT);
    }

    void RunTo(GameStatus status) {
        // Stops after 3000 frames, so a status that never comes fails the test instead of hanging
        // it. The assertion leaves only this helper, and a test body that called it goes on.
        for (int frames = 0; battle.Status() != status && frames < 3000; ++frames) battle.Run(1);
        ASSERT_EQ(battle.Status(), status);
    }
    void Tap(const std::string& path) {
        SceneObject* object = screens->Object().FindPath(path);
        ASSERT_NE(object, nullptr) << path;
        TapOn(*object);
    }
    template <class T>
    T& Get(const std::string& path) const {
        // The path must lead to an object that has a T, as the result is dereferenced at once.
        return *screens->Object().FindPath(path)->Get<T>();
    }
    MenuType Front() const { return screens->ActiveMenu()->Type(); }
    void Shoot() {
        // The direction is set together with the flag, before any frame runs, so that it is there
        // when the attack begins.
        battle.Game().gameData().attackDirection = {0.3f, 1, 0};
        battle.Game().IsAttackStart(true);
    }

    HeadlessBattle battle;
    MenuSystem::MenuManager* screens = nullptr;
};

}  // namespace

PROCESS_EACH(BattleScreensTest);

TEST_F(BattleScreensTest, ABattlePausesInEveryTurnAndGoesOnWhereItWas) {
    Shoot();
    std::set<GameStatus> paused;
    // Each turn is paused once, when it is first seen, until the enemies' advance has had its
    // pause. The limit ends the loop if that turn never comes.
    for (int frame = 0; frame < 3000 && !paused.contains(ENEMIES_ADVANCING); ++frame) {
        battle.Run(1);
        if (paused.contains(battle.Status())) continue;
        Tap("InGame/controls/PauseButton");
        // Read after the tap but before the next frame, as the pause takes effect only then;
        // closing must lead back to this very turn.
        const GameStatus turn = battle.Status();
        battle.Run(1);
        EXPECT_EQ(battle.Status(), PAUSED);
        EXPECT_EQ(Time::Scale(), 0);
        battle.Run(30);
        EXPECT_EQ(battle.Status(), PAUSED);
        Tap("Pause/panel/CloseButton");
        EXPECT_EQ(Front(), MenuType::InGame);
        EXPECT_EQ(battle.Status(), turn);
        EXPECT_EQ(Time::Scale(), 1);
        paused.insert(turn);
    }
    EXPECT_TRUE(paused.contains(PLAYER_ATTACKING));
    EXPECT_TRUE(paused.contains(ENEMIES_ADVANCING));
}

TEST_F(BattleScreensTest, NobodyLeavesAStageThatHasJustEnded) {
    // Makes this the last wave, so that the death of all enemies ends the stage.
    StageUtils::Stage().currentWaveIndex = StageUtils::Stage().waveCount;
    Tap("InGame/controls/PauseButton");  // the screen comes with the next frame
    for (const ZazaVediv::Plonko::Entity enemy : battle.Game().GetGroup(GameMatcher::Enemy).GetEntities()) {
        // The damage waits in a queue, so the enemies die only in the coming frames, just when the
        // pause would open.
        enemy.health().ApplyDamage(100000);
    }
    battle.Run(2);
    EXPECT_EQ(Front(), MenuType::InGame);
    EXPECT_EQ(Time::Scale(), 1);
    battle.Run(120);
    EXPECT_EQ(battle.ends.size(), 1u);

    // Nothing covers its result, which comes up in the next frame.
    battle.Leave();
    screens->PresentMenu(MenuType::PurchaseInformation);
    // Without diamonds the buy button would lead to the store, which must not open here either.
    PlayerUtils::SetCurrency(Currency::Hard, 0, false);
    const std::string controls = "InGame/controls/";
    for (const std::string& button :
         {controls + "PauseButton", controls + "DiamondButton", kMeteor + "toolTipContainer/body/buy"}) {
        // Raises the click directly, so it arrives even though another screen is in front.
        Get<Button>(button).OnClick.Raise();
        EXPECT_EQ(Front(), MenuType::PurchaseInformation) << button;
    }
}

TEST_F(BattleScreensTest, AMessageOverThePauseLeavesTheBattleStill) {
    // With this set, closing the pause brings up the purchase message, and the battle has to stand
    // still until that is closed too.
    battle.services.purchases.isHeld = true;
    Tap("InGame/controls/PauseButton");
    battle.Run(1);
    Tap("Pause/panel/CloseButton");
    battle.Run(10);
    EXPECT_EQ(Front(), MenuType::PurchaseInformation);
    EXPECT_EQ(battle.Status(), PAUSED);
    EXPECT_EQ(Time::Scale(), 0);
    TapOn(*Scene::Find("_okButton"));
    battle.Run(2);
    EXPECT_EQ(Front(), MenuType::InGame);
    EXPECT_EQ(battle.Status(), WAITING_INPUT);
    EXPECT_EQ(Time::Scale(), 1);

    // When the stage ends just then, the message is read all the same, and the pause behind it goes with it.
    Tap("InGame/controls/PauseButton");
    Turn::GoTo(battle.Game(), STAGE_ENDED);
    screens->PresentMenu(MenuType::PurchaseInformation);
    battle.Run(10);
    EXPECT_EQ(Front(), MenuType::PurchaseInformation);
    TapOn(*Scene::Find("_okButton"));
    battle.Run(2);
    EXPECT_EQ(Front(), MenuType::InGame);
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(BattleScreensTest, CallingBackEndsTheAttackOnce) {
    constexpr Vec2 kButton{540, 58};
    Drag(kButton, {100, 900});  // between the attacks a hint is there, which tells him to do just that
    EXPECT_EQ(battle.Status(), PLAYER_ATTACKING);
    Drag(kButton, {});  // before he can have seen the button
    EXPECT_EQ(StageUtils::GetCancelAttackUsed(), 0);
    battle.Run(60);
    Tap("InGame/controls/EndAttackButton");
    EXPECT_EQ(StageUtils::GetCancelAttackUsed(), 1);
    battle.Run(90);
    EXPECT_NE(battle.Status(), PLAYER_ATTACKING);
    EXPECT_TRUE(battle.services.audio.Played("cancelattack"));
}

TEST_F(BattleScreensTest, AStrikeIsPaidWithDiamondsAndOneCharge) {
    const int price = PowerUpFactory::Instance().GetPowerUpPrice(0);
    // Exactly the price, so that the purchase must succeed and leave 0.
    PlayerUtils::SetCurrency(Currency::Hard, price, false);
    const int charges = StageUtils::GetUseableMeteorCount();
    Tap(kMeteor + "openToolTip");
    battle.Run(15);
    // The tooltip has to stay open after the second tap, or the buy button could not be reached.
    Tap(kMeteor + "openToolTip");  // a double-click
    battle.Run(15);
    Tap(kMeteor + "toolTipContainer/body/buy");
    EXPECT_EQ(PlayerUtils::GetCurrency(Currency::Hard), 0);
    EXPECT_EQ(StageUtils::GetUseableMeteorCount(), charges - 1);
    EXPECT_EQ(StageUtils::GetUsedPowerUps().at("meteor"), 1);
    EXPECT_EQ(battle.Status(), POWERUP);
    EXPECT_FALSE(Get<Button>("InGame/controls/DiamondButton").IsInteractable());
    RunTo(WAITING_INPUT);
    EXPECT_TRUE(Get<Button>("InGame/controls/DiamondButton").IsInteractable());
}

TEST_F(BattleScreensTest, WhoIsShortOfDiamondsGetsToTheStore) {
    // One diamond below the price, the closest amount that still fails.
    PlayerUtils::SetCurrency(Currency::Hard, PowerUpFactory::Instance().GetPowerUpPrice(0) - 1, false);
    Tap(kMeteor + "openToolTip");
    battle.Run(15);
    Tap(kMeteor + "toolTipContainer/body/buy");
    EXPECT_EQ(Front(), MenuType::Store);
    EXPECT_TRUE(StageUtils::GetUsedPowerUps().empty());
}

TEST_F(BattleScreensTest, WithoutAVideoNothingStrikesAndTheButtonsStayUsable) {
    battle.services.ads.hasRewardedVideo = true;
    Tap(kMeteor + "openToolTip");
    battle.Run(15);
    // The video is there while the tooltip opens and gone by the tap, so the failure comes only
    // after the player has chosen.
    battle.services.ads.hasRewardedVideo = false;
    Tap(kMeteor + "toolTipContainer/body/WatchRewardedButton");
    EXPECT_TRUE(StageUtils::GetUsedPowerUps().empty());
    EXPECT_TRUE(Get<Button>(kMeteor + "openToolTip").IsInteractable());
    EXPECT_EQ(battle.Status(), WAITING_INPUT);
}

// The second battle of a run begins with pools that know nobody.
TEST_F(BattleScreensTest, TheStoreStaysShutDuringAStrikeInEveryBattle) {
    battle.Leave();
    battle.Run(30);
    battle.Start(2);
    battle.Run(1);
    RunTo(WAITING_INPUT);
    // No frame runs before the check, so the screen must hear of the turn from the second battle's
    // own pools at once.
    Turn::GoTo(battle.Game(), POWERUP);
    EXPECT_FALSE(Get<Button>("InGame/controls/DiamondButton").IsInteractable());
}
