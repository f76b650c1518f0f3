/*
 * Buys things in the store and in the limited-time offer, and checks what the player gets, which
 * menu is in front and what is reported. A scripted store takes the place of the platform: a tap
 * on an offer for money starts a purchase, which stays open until the test completes, defers or
 * fails it. The fixture registers the services and the store data first and builds the menus after
 * them. Balance and purchase flags live in the shared game object, so amounts add up within a
 * test.
 */
#include <gtest/gtest.h>

#include "Debug/MockStoreProvider.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Attribution/IAttributionService.h"
#include "Game/Entities/Pools.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Services/StoreConfig.h"
#include "Game/Services/StoreItem.h"
#include "Game/Services/StoreManager.h"
#include "Tests/Support/TestGame.h"
#include "Tests/Support/TestScreens.h"

using namespace Engine;
using namespace ZazaVediv;
using namespace ZazaVediv::Plonko;
using Framework::StoreError;
using MenuSystem::MenuType;

namespace {

// Takes the place of the attribution service and counts revenue events, to show that none is sent
// for a purchase the store has reported itself.
struct Partner : Framework::AbstractService, Framework::IAttributionService {
    void SendEvent(Framework::AttributionEvent) override {}
    void SendRevenueEvent(Decimal) override { ++purchases; }
    int purchases = 0;
};

class StoreScreensTest : public testing::Test, public TestGame {
  protected:
    void SetUp() override {
        store->isScripted = true;
        Framework::ServiceLocator::Instance().LoadServices(Framework::ServiceBatch()
                                                               .Add<Framework::IStore>(store)
                                                               .Add<Framework::IAttributionService>(partner)
                                                               .Add<StoreManager>(std::make_shared<StoreManager>()));
        Framework::Context::GetInstance().CreateContext("game_context");
        Framework::Context::GetInstance().PutData("game_context", "store_data", StoreFactory::LoadAll());
        game.player.hasStarterPack = game.player.hasRemoveAds = false;

        RegisterTestScreens();
        SceneTemplate::Put("Test/Screens", R"(
node Menus size=1080,1920 scale=0.014375 script=MenuManager,PurchaseInformationController _rootMenu=Main
  : _menuManager=.
  node Main script=PlainScreen type=Main off
  use Screens/LimitedTimeOfferPopup
  use Screens/Store
  use Screens/PurchaseInformation
)");
        SceneObject& scene = *Scene::Find("Scene");
        screens = SceneTemplate::Load("Test/Screens").Instantiate(&scene).Get<MenuSystem::MenuManager>();
        RunFrames(2);
    }

    void Present(MenuType type) {
        screens->PresentMenu(type);
        RunFrames(2);
    }
    // ASSERT leaves only this method when the object is switched off: the failure is recorded, but
    // the calling test goes on with its next line.
    void Tap(const std::string& path) {
        SceneObject& object = Engine::Need(screens->Object().FindPath(path), path.c_str());
        ASSERT_TRUE(object.IsActive()) << path;
        TapOn(object);
    }
    static bool IsOn(const char* name) { return Scene::Find(name); }
    MenuType Front() const { return screens->ActiveMenu()->Type(); }
    // Searches each event for the given part, so a test can name just the fields it cares about.
    bool Reported(const std::string& event) const {
        return std::ranges::any_of(services.analytics.events,
                                   [&](const std::string& each) { return each.find(event) != each.npos; });
    }

    std::shared_ptr<Framework::MockStoreProvider> store = std::make_shared<Framework::MockStoreProvider>(StoreConfig());
    std::shared_ptr<Partner> partner = std::make_shared<Partner>();
    MenuSystem::MenuManager* screens = nullptr;
};

const std::string kGold = "Store/Store/gold/goldPack1/button", kDiamonds = "Store/Store/diamonds/diamondPack1/button";

}  // namespace

TEST_F(StoreScreensTest, GoldIsBoughtWithDiamondsAsLongAsThereAreEnough) {
    game.player.hardCurrency = 120;
    Present(MenuType::Store);
    // A pack costs 50 diamonds: 120 pays for two, going to 70 and then 20, and the third round
    // changes nothing because 20 is not enough.
    for (const int left : {70, 20, 20}) {
        Tap(kGold);
        Tap(kGold);  // a double-click buys one
        EXPECT_EQ(game.player.hardCurrency, left);
        // The rest makes the next tap a new one, not part of the double-click.
        RunFrames(40);
    }
    EXPECT_EQ(game.player.softCurrency, 1000 + 2 * 2000);
    EXPECT_FALSE(screens->Object().FindPath(kGold)->Get<Button>()->IsInteractable());
    // With 30 more there are 50 diamonds, just the price, and the button comes back while the
    // store stays open.
    PlayerUtils::EarnCurrency(30, Currency::Hard, false);
    EXPECT_TRUE(screens->Object().FindPath(kGold)->Get<Button>()->IsInteractable());
}

TEST_F(StoreScreensTest, TheBattleStandsStillUntilTheStoreCloses) {
    // The pools have to be set up first, as the battle whose status is checked comes from them.
    Pools::sharedInstance().SetAllPools();
    Plonko::Pool& battle = *Pools::sharedInstance().game;
    battle.SetGameStatus(GameStatus::WAITING_INPUT);
    Present(MenuType::Store);
    EXPECT_EQ(battle.gameStatus().value, GameStatus::PAUSED);
    EXPECT_EQ(Time::Scale(), 0);
    Tap("Store/Store/head/StoreCloseButton");
    EXPECT_EQ(battle.gameStatus().value, GameStatus::WAITING_INPUT);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(Front(), MenuType::Main);
}

TEST_F(StoreScreensTest, WhatComesOfAPurchaseForMoneyIsSaid) {
    game.player.hardCurrency = 0;
    Present(MenuType::Store);
    EXPECT_EQ(screens->Object().FindPath(kDiamonds)->GetInChildren<Label>()->text, "499 USD");

    Tap(kDiamonds);
    EXPECT_TRUE(IsOn("TransactionInProgress"));
    // The close button is gone while the purchase runs, but the player can still leave by the
    // progress window or the back button, as later cases do.
    EXPECT_FALSE(IsOn("StoreCloseButton"));
    store->Complete();
    EXPECT_EQ(game.player.hardCurrency, 300);
    EXPECT_TRUE(Reported("type=success screen=store_menu"));
    EXPECT_EQ(partner->purchases, 0) << "the store has told him already";
    EXPECT_FALSE(IsOn("TransactionInProgress"));

    Tap(kDiamonds);
    // A deferred purchase is neither granted nor failed: the player is told in a menu of its own,
    // and the balance is still 300 further down.
    store->Defer();
    RunFrames(2);
    EXPECT_EQ(Front(), MenuType::PurchaseInformation);
    TapOn(*Scene::Find("_okButton"));

    Tap(kDiamonds);
    store->Fail(StoreError::PURCHASE_CANCELLED);
    EXPECT_TRUE(Reported("type=cancel screen=store_menu"));
    TapOn(*Scene::Find("ConnectionErrorOkButton"));
    // Confirming the error closes the store as well, which is why the loop below presents it anew
    // for each case.
    EXPECT_EQ(Front(), MenuType::Main);
    EXPECT_EQ(game.player.hardCurrency, 300);

    // Each case has its own sentence: trying again does not always help.
    const std::pair<StoreError, const char*> sentences[] = {{StoreError::PURCHASE_CANCELLED, "key_StoreError"},
                                                            {StoreError::ALREADY_OWNED, "key_StoreOwned"},
                                                            {StoreError::PURCHASE_PENDING, "key_StorePending"},
                                                            {StoreError::NO_ANSWER, "key_RestoreFail"},
                                                            {StoreError::STORE_ERROR, "key_StoreRefused"}};
    for (const auto& [error, sentence] : sentences) {
        Present(MenuType::Store);
        Tap(kDiamonds);
        store->Fail(error);
        EXPECT_EQ(Scene::Find("ConnectionErrorText")->Get<Label>()->text, Localisation::Get(sentence));
        TapOn(*Scene::Find("ConnectionErrorOkButton"));
    }

    // Who did not wait for the answer is not met by it the next time.
    Present(MenuType::Store);
    Tap(kDiamonds);
    screens->ActiveMenu()->OnBackButtonClicked();
    store->Fail(StoreError::STORE_ERROR);
    Present(MenuType::Store);
    EXPECT_FALSE(IsOn("ConnectionErrorPopUp"));
}

TEST_F(StoreScreensTest, WhoDoesNotWaitForTheAnswerLeavesAndStillGetsWhatWasBought) {
    services.purchases.isHeld = true;
    game.player.hardCurrency = 0;
    // The diamonds are the running total: 300 from the pack, then 500 more from the offer make
    // 800.
    const struct {
        MenuType screen;
        std::string name, button;
        int diamonds;
    } kScreens[] = {{MenuType::Store, "Store/", kDiamonds, 300},
                    {MenuType::LimitedTimeOfferPopup, "LimitedTimeOfferPopup/",
                     "LimitedTimeOfferPopup/Content/_purchaseButton", 800}};
    for (const auto& screen : kScreens) {
        Present(screen.screen);
        Tap(screen.button);
        Tap(screen.name + "TransactionInProgress/LeavePurchaseButton");
        EXPECT_EQ(Front(), MenuType::Main);
        // Leaving asks the store to withdraw the purchase. The record is emptied so that the
        // second round cannot pass on what the first one left.
        EXPECT_FALSE(std::exchange(store->withdrawn, "").empty());
        store->Complete();  // the platform had it already
        EXPECT_EQ(Front(), MenuType::Main);
        // The purchase is granted despite the withdrawal, and without bringing another menu to the
        // front.
        EXPECT_EQ(game.player.hardCurrency, screen.diamonds);
        EXPECT_TRUE(services.purchases.isHeld) << "the player has yet to be told";
        Present(screen.screen);
        // The screen does not open in the waiting state in which it was left.
        EXPECT_TRUE(screens->Object().FindPath(screen.button)->IsActive());
        screens->Pop();
    }
}

TEST_F(StoreScreensTest, TheStarterPackIsGivenOnceAndItsPopupCloses) {
    Present(MenuType::LimitedTimeOfferPopup);
    Tap("LimitedTimeOfferPopup/Content/_purchaseButton");
    store->Fail(StoreError::STORE_ERROR);
    TapOn(*Scene::Find("ConnectionErrorOkButton"));
    // Unlike the store, the offer stays open after an error, so the player can try again at once.
    EXPECT_EQ(Front(), MenuType::LimitedTimeOfferPopup);

    Tap("LimitedTimeOfferPopup/Content/_purchaseButton");
    store->Complete();
    EXPECT_EQ(Front(), MenuType::Main);
    EXPECT_TRUE(PlayerUtils::HasStarterPack());
    // The player starts with 40 diamonds and 1000 gold; the pack adds 500 and 10000.
    EXPECT_EQ(game.player.hardCurrency, 40 + 500);
    EXPECT_EQ(game.player.softCurrency, 1000 + 10000);

    // It also frees from advertisements, which are then nothing to buy any more.
    services.ads.hasInterstitials = true;
    // Interstitials are switched on because without them the item is missing anyway, and the check
    // would prove nothing.
    Present(MenuType::Store);
    EXPECT_FALSE(IsOn("removeAdsItem"));
}

TEST_F(StoreScreensTest, FreedomFromAdsIsOfferedAndPromisedWhileThereAreAny) {
    // Going there and back shows that both screens look again when they are presented, instead of
    // keeping their first answer.
    for (const bool isThere : {false, true, false}) {
        services.ads.hasInterstitials = isThere;
        Present(MenuType::Store);
        EXPECT_EQ(IsOn("removeAdsItem"), isThere);
        Present(MenuType::LimitedTimeOfferPopup);
        EXPECT_EQ(screens->Object().FindPath("LimitedTimeOfferPopup/Content/contents")->Get<Label>()->text,
                  isThere ? "A Viking hat, and no more ads" : "A Viking hat");
        Present(MenuType::Main);
    }
}
