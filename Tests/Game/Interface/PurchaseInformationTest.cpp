/*
 * Checks two things that hold the game up and then let it go on: the notice about a held purchase,
 * and the pause of a battle. In the first, the controller shows a popup through the menu manager
 * and runs the follow-up once the popup is confirmed and gone. In the second, nested pauses share
 * the status of one pool.
 */
#include <gtest/gtest.h>

#include "Engine/Graphics/Label.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/Button.h"
#include "Game/Battle/BattlePause.h"
#include "Game/Entities/Pools.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Interface/Store/PurchaseInformationController.h"
#include "Tests/Support/TestScreens.h"
#include "Tests/Support/TestServices.h"

using namespace Engine;
using namespace MenuSystem;
using namespace ZazaVediv;

TEST(PurchaseInformationTest, ThePlayerReadsOfAPurchaseBeforeAnythingElseGoesOn) {
    Loop::Reset();
    TestServices services;
    services.purchases.isHeld = true;
    RegisterTestScreens();
    // Both scripts sit on the same node, and "_menuManager=." points the controller to the manager
    // beside it.
    SceneTemplate::Put("Test/Purchases", R"(
node Menus script=MenuManager,PurchaseInformationController _rootMenu=Main _menuManager=.
  node Main script=PlainScreen type=Main off
  node PurchaseInformation script=PurchaseInformationPopup type=PurchaseInformation overlay off
    text _informationText
    button _okButton
)");
    const auto& menus = *SceneTemplate::Load("Test/Purchases").Instantiate().Get<MenuManager>();
    const auto run = [](int frames) {
        while (frames-- > 0) Loop::RunFrame();
    };
    run(2);

    int followUps = 0;
    const auto check = [&] {
        PurchaseInformationController::Instance().CheckAndHandleDeferredPurchase([&] {
            ++followUps;
            // Checked inside the follow-up itself, since it may open the next screen and must find
            // the main one active and at rest.
            EXPECT_EQ(menus.ActiveMenu()->Type(), MenuType::Main);
            EXPECT_FALSE(menus.ActiveMenu()->IsAnimating());
        });
    };
    check();
    run(3);
    EXPECT_EQ(menus.ActiveMenu()->Type(), MenuType::PurchaseInformation);
    EXPECT_EQ(followUps, 0);
    Scene::Find("_okButton")->Get<Button>()->OnClick.Raise();
    run(1);
    EXPECT_EQ(followUps, 1);
    EXPECT_FALSE(services.purchases.isHeld);

    check();  // nothing to tell any more
    // With nothing held, the follow-up runs within the call, without a popup or a frame.
    EXPECT_EQ(followUps, 2);
    // A caller with nothing to do afterwards may pass null.
    PurchaseInformationController::Instance().CheckAndHandleDeferredPurchase(nullptr);
}

TEST(BattlePauseTest, TheTurnGoesOnWhereItStoodStill) {
    using namespace Plonko;
    BattlePause outer, inner;
    outer.Begin();  // without a battle
    outer.End();

    Pools::sharedInstance().SetAllPools();
    Plonko::Pool& pool = *Pools::sharedInstance().game;
    pool.SetGameStatus(GameStatus::PLAYER_ATTACKING);
    outer.Begin();
    inner.Begin();
    EXPECT_EQ(pool.gameStatus().value, GameStatus::PAUSED);
    // The inner pause began when the status was already PAUSED, so its end must leave it so; the
    // end of the outer one brings back PLAYER_ATTACKING.
    inner.End();
    EXPECT_EQ(pool.gameStatus().value, GameStatus::PAUSED);
    outer.End();
    EXPECT_EQ(pool.gameStatus().value, GameStatus::PLAYER_ATTACKING);
}
