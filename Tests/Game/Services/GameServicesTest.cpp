/*
 * Checks the start of the game's services, the request for a review and the handling of purchases.
 * The start goes on over several frames and reports its end through a callback; after it, the
 * configuration can be read from the Context and the variants of an A/B test go into the database.
 * Purchases take the same kind of path: the store raises an event, and StoreManager changes the
 * player's data in answer.
 */
#include "Game/Services/GameServices.h"

#include <gtest/gtest.h>

#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/ABTest/IABTestService.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/StoreSystem/IStore.h"
#include "Game/Player/HatFactory.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Services/IMusicAudio.h"
#include "Game/Services/ReviewRequestService.h"
#include "Game/Services/StoreItem.h"
#include "Game/Services/StoreManager.h"
#include "Tests/Support/ScriptedStore.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;
using namespace ZazaVediv::Framework;

TEST(GameServicesTest, TheGameGoesOnWhenAllServicesAreThere) {
    const TemporaryFolder folder;
    // This has to come before Initialize, so that what the services write lands in the temporary
    // folder.
    Engine::Folders::KeepAllIn(folder.Path());
    Engine::Loop::Reset();
    int calls = 0;
    GameServices::Initialize([&] {
        ++calls;
        EXPECT_TRUE(GameServices::IsInit());
        EXPECT_FALSE(GameServices::GetAudioService().IsMuted());
    });
    EXPECT_FALSE(GameServices::IsInit());
    // Initialize returns before the services are there, so frames must run until the callback
    // comes. Ten are the limit, and the count shows that it came just once.
    for (int i = 0; i < 10; ++i) Engine::Loop::RunFrame();
    EXPECT_EQ(calls, 1);

    const Context& context = Context::GetInstance();
    EXPECT_EQ(context.Read<int>("ctx/core-attribution", "skan-attr-window-time-limit"), 86400);
    EXPECT_EQ(context.Read<TestImplPolicy>("ctx/abservice", "testimplementationpolicy"), TestImplPolicy::Weak);
    EXPECT_TRUE(StoreFactory::Find("plonko_starterpack"));

    // A test that changes the game leaves its variants where the game looks for them.
    ServiceLocator::Instance().GetService<IABTestService>().OnRegisterTestSuccess.Raise(
        {"T1", "B", {{"sagamap", "test"}}});
    EXPECT_EQ(GameServices::GetDB().GetString("sagamap", ""), "test");
    EXPECT_EQ(GameServices::GetDB().GetString("abtestkey", ""), "T1");
    EXPECT_EQ(GameServices::GetDB().GetString("abtestvariantkey", ""), "B");
}

TEST(ReviewRequestTest, IsMadeOnceAfterAnAdvancedWin) {
    TestGame game;
    IReviewRequestService& review = GameServices::GetReviewRequestService();
    EXPECT_FALSE(review.ShouldAskForReview());
    review.MarkForReview();
    EXPECT_TRUE(review.ShouldAskForReview());
    review.AskForReview();
    // A second mark after the question was put has no effect, so the player is not asked twice.
    review.MarkForReview();
    EXPECT_FALSE(review.ShouldAskForReview());
}

TEST(StoreManagerTest, GivesWhatWasBought) {
    TestGame test;
    PlayerData& player = test.game.player;
    const auto store = std::make_shared<ScriptedStore>();
    ServiceLocator::Instance().LoadServices(
        ServiceBatch().Add<IStore>(store).Add<StoreManager>(std::make_shared<StoreManager>()));
    StoreItem pack, diamonds;
    pack.id = "plonko_starterpack";
    pack.diamonds = 500;
    pack.gold = 3000;
    diamonds.id = "small_diamond_pack";
    diamonds.diamonds = 300;
    diamonds.type = PackType::DiamondPack;
    Context::GetInstance().CreateContext("game_context");
    // The items are put in place after StoreManager was loaded, so it cannot have read them while
    // loading; they have to be there before the first purchase.
    Context::GetInstance().PutData("game_context", "store_data", std::vector{pack, diamonds});
    player.hardCurrency = player.softCurrency = 0;
    const auto buy = [&](const char* id) { store->OnPurchaseProduct.Raise({.id = id}); };

    buy("small_diamond_pack");
    EXPECT_EQ(player.hardCurrency, 300);
    EXPECT_TRUE(player.didIAP);
    EXPECT_FALSE(player.hasRemoveAds);

    buy("plonko_starterpack");
    buy("plonko_starterpack");
    // The pack was bought twice but counts once: 300 + 500 = 800 diamonds and 3000 gold. A second
    // grant would make it 1300 and 6000.
    EXPECT_EQ(player.hardCurrency, 800);
    EXPECT_EQ(player.softCurrency, 3000);
    EXPECT_TRUE(player.hasStarterPack);
    EXPECT_TRUE(player.hasRemoveAds);
    EXPECT_TRUE(HatFactory::Instance().GetHat("HatViking")->IsUnlocked());

    // This id is not among the two items above; it sets a flag and needs no amounts.
    buy("plonko_skiprv");
    EXPECT_TRUE(player.hasSkipRV);
}
