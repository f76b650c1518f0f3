/*
 * Checks the whole start of the services against a local backend, and then what depends on them:
 * A/B test variants, review requests, the shop's products and purchases. StartServices returns
 * early and calls back once the first questions are answered; from then on services are found
 * through ServiceLocator or GameServices. Test variants arrive as an event and go into the
 * database, from which a change of server takes them out again. Purchases also arrive as an event,
 * which StoreManager turns into changes of the player's data.
 */
#include "Game/Services/StartServices.h"

#include <gtest/gtest.h>

#include "Debug/MockStoreProvider.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/Reachability.h"
#include "Engine/Shop/Shop.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Core/ServiceUtils.h"
#include "Framework/Services/ABTest/IABTestService.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Attribution/IAttributionService.h"
#include "Framework/Services/Attribution/IHBRLAttributionService.h"
#include "Framework/Services/CrashReporter/ICrashReporterService.h"
#include "Framework/Services/Instruments/IInstrumentsService.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/PlayerId/IQidService.h"
#include "Framework/Services/Privacy/EngineComplianceListenerService.h"
#include "Framework/Services/Privacy/IComplianceService.h"
#include "Framework/Services/Privacy/IHBRLCoreComplianceService.h"
#include "Framework/Services/PublicApi/IQApiService.h"
#include "Framework/Services/PurchaseScreening/KIAPService.h"
#include "Framework/Services/ServerTime/ServerTime.h"
#include "Framework/Services/SocialNetwork/IFacebookService.h"
#include "Framework/Services/StoreSystem/IPurchaseHandlerService.h"
#include "Framework/Services/StoreSystem/IStore.h"
#include "Framework/Services/StoreSystem/IStoreService.h"
#include "Framework/Services/TaskScheduler/ITaskSchedulerService.h"
#include "Framework/Services/TokenProxy/IQX7ProxyService.h"
#include "Framework/Services/User/IUserService.h"
#include "Framework/Start/ServerChange.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/INotification.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Player/HatFactory.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Services/ChestService.h"
#include "Game/Services/OfferProvider.h"
#include "Game/Services/ReviewRequestService.h"
#include "Game/Services/StoreConfig.h"
#include "Game/Services/StoreItem.h"
#include "Game/Services/StoreManager.h"
#include "LocalBackend/LocalBackend.h"
#include "Tests/Support/FirstQuestions.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;
using namespace ZazaVediv::Framework;

namespace {

// Those of the interfaces that no booted service has.
template <class... Interfaces>
std::string Missing() {
    std::string names;
    // The fold below calls this once for each interface, in the order given. An empty result means
    // that all are there; otherwise the failed comparison prints the names of those that are not.
    const auto check = [&](bool isThere, const std::type_info& type) {
        if (!isThere) names += Engine::Text::TypeName(type.name()) + " ";
    };
    (check(ServiceLocator::Instance().HasService<Interfaces>(), typeid(Interfaces)), ...);
    return names;
}

}  // namespace

TEST(StartServicesTest, TheGameGoesOnWhenAllServicesAreThere) {
    Engine::Loop::Reset();
    const TemporaryFolder folder;
    // The folder must be set before the start, since the services keep their files there. The
    // settings written near the end of this test go to the same place.
    Engine::Folders::KeepAllIn(folder.Path());
    // The start has to succeed without a network; the local backend answers in its stead.
    Engine::SetReachability(Engine::Reachability::None);
    ZazaVediv::LocalBackend::Start();
    const LogWatch log;
    int calls = 0;
    StartServices([&] {
        ++calls;
        EXPECT_TRUE(HaveServicesStarted());
        EXPECT_FALSE(GameServices::GetAudioService().IsMuted());
        EXPECT_FALSE(GameServices::GetStore().DidFetchProducts());
        EXPECT_FALSE(GameServices::GetPurchaseHandlerService().HasUnhandledPurchaseItem());
    });
    // Nothing is finished when StartServices returns: the callback waits for the answers that the
    // next line gives.
    EXPECT_FALSE(HaveServicesStarted());
    AnswerFirstQuestions();
    EXPECT_EQ(calls, 1);
    // The extra parentheses keep the commas between the template arguments from being taken for
    // separate arguments of the macro.
    EXPECT_EQ(
        (Missing<IPersistencyService, IUserService, IHBRLCoreComplianceService, IAnalyticsService,
                 EngineComplianceListenerService, IHBRLAttributionService, IQApiService, IQidService, IQX7ProxyService,
                 IInstrumentsService, IComplianceService, ITaskSchedulerService, IABTestService>()),
        "");
    EXPECT_EQ((Missing<ICrashReporterService, IFacebookService, IAttributionService, IMusicAudio, INotification,
                       IStoreService, IPurchaseHandlerService, IStore, StoreManager, ServerTime, ChestService,
                       IAdProvider, IReviewRequestService, OfferProvider>()),
              "");
    // The text behind << is evaluated only when the check fails, so lines[0] is not touched while
    // the list is empty.
    EXPECT_EQ(log.lines.size(), 0u) << log.lines[0].text;

    // The shipped servers are inside the program and serve it.
    std::optional<ScreenData> screened;
    // The answer comes in a later frame through the first callback. If the second one is called
    // instead, screened stays empty and the check below fails.
    ServiceUtils::LoadDependency<IKIAPService, KIAPService>().Screen([&](const ScreenData& data) { screened = data; },
                                                                     [] {});
    for (int i = 0; i < 10; ++i) Engine::Loop::RunFrame();
    EXPECT_TRUE(screened && !screened->IsIAPBlocked());

    const auto& context = ZazaVediv::Framework::Context::GetInstance();
    EXPECT_EQ(context.Read<int>("ctx/core-attribution", "skan-attr-window-time-limit"), 86400);
    EXPECT_EQ(context.Read<TestImplPolicy>("ctx/abservice", "testimplementationpolicy"), TestImplPolicy::Weak);
    EXPECT_TRUE(StoreFactory::Find("plonko_starterpack"));

    // A test that changes the game leaves its variants where the game looks for them, but touches nothing else.
    IPersistencyService& db = GameServices::GetDB();
    // Raises the event by which a registered test is announced. The variables are one JSON text,
    // as a server would send them.
    const auto takeTest = [](const char* key, const char* variables) {
        ServiceLocator::Instance().GetService<IABTestService>().OnRegisterTestSuccess.Raise(
            {.testKey = key, .variantKey = "B", .variantData = {variables}});
    };
    // Both keys exist before the test arrives, yet only sagamap may be overwritten. What decides
    // is therefore which key it is, not whether it already has a value: a variant must not replace
    // the player's own record.
    db.SetString("player", "my record");
    db.SetString("sagamap", "control");  // an older version did, or a tester
    takeTest("T1", R"({"music_enabled":0,"player":"{}","heroUnits":"[]","sagamap":"test","difficulty":2})");
    EXPECT_EQ(db.GetString("player"), "my record");
    EXPECT_EQ(db.GetString("sagamap"), "test");
    // The variant gives the number 2, but it is stored as text, so it has to be read with
    // GetString.
    EXPECT_EQ(db.GetString("difficulty"), "2");
    EXPECT_EQ(db.GetString("abtestkey"), "T1");
    EXPECT_EQ(db.GetString("abtestvariantkey"), "B");
    db.SetString("heroUnits", "my heroes");  // there was nothing to save before
    // A second test replaces the value that the first one left in sagamap, while heroUnits, by now
    // filled by the player, stays as it is.
    takeTest("T2", R"({"heroUnits":"[]","sagamap":"control"})");
    EXPECT_EQ(db.GetString("heroUnits"), "my heroes");
    EXPECT_EQ(db.GetString("sagamap"), "control");

    // Another server knows nothing of these tests, and the game is again as it was without them.
    Engine::ReplaceFile(folder / "settings.json", R"({"servers":{"abTests":{"address":"http://127.0.0.1:9"}}})");
    // The settings must be written before this call, which compares them with what was in use.
    // What the tests left is removed, not set back: sagamap held "control" before T1, and yet the
    // key is gone afterwards.
    ServiceLocator::Instance().GetService<ServerChange>().Start();
    for (const char* key : {"abtestkey", "abtestvariantkey", "difficulty", "sagamap"}) EXPECT_FALSE(db.HasKey(key));
    EXPECT_EQ(db.GetString("heroUnits"), "my heroes");
}

TEST(ReviewRequestTest, IsMadeOnceAfterAnAdvancedWin) {
    TestGame game;
    IReviewRequestService& review = GameServices::GetReviewRequestService();
    EXPECT_FALSE(review.ShouldAskForReview());
    review.MarkForReview();
    EXPECT_TRUE(review.ShouldAskForReview());
    review.AskForReview();
    // Marking again after the question was put must not bring it back.
    review.MarkForReview();
    EXPECT_FALSE(review.ShouldAskForReview());
}

TEST(StoreConfigTest, TheShopKnowsEveryProductByTheSamePrice) {
    Engine::Loop::Reset();
    Engine::Shop shop;
    const auto products = StoreConfig().DefaultProducts();
    std::vector<Engine::ShopOffer> offers;
    for (const Product& product : products) offers.push_back({product.id, product.id});
    shop.Open(offers);
    // The shop needs a frame after Open before its products can be read.
    Engine::Loop::RunFrame();
    const auto catalogue = StoreFactory::LoadAll();
    for (size_t i = 0; i < products.size(); ++i) {
        // Products are matched by position, so the shop has to keep the order of the offers. The
        // catalogue below is searched by id instead, and a product added to StoreConfig needs an
        // entry there too.
        const Engine::ShopProduct& sold = shop.Products().at(i);
        EXPECT_EQ(sold.price, products[i].defaultPriceDecimal) << products[i].id;
        const auto item = std::ranges::find(catalogue, products[i].id, &StoreItem::id);
        EXPECT_EQ(sold.priceText, item->priceText) << item->id;
        if (item->type == PackType::DiamondPack) {
            // The title carries the amount as Localisation writes numbers, so the expected text is
            // built with the same function.
            EXPECT_EQ(sold.title, Engine::Localisation::Number(item->amount) + " diamonds");
        }
    }
}

TEST(StoreManagerTest, GivesWhatWasBought) {
    TestGame test;
    PlayerData& player = test.game.player;
    const auto store = std::make_shared<MockStoreProvider>(StoreConfig());
    ServiceLocator::Instance().LoadServices(
        ServiceBatch().Add<IStore>(store).Add<StoreManager>(std::make_shared<StoreManager>()));
    // The manager is fetched from the locator because its own methods and flag are used further
    // down, besides the events of the store.
    auto& manager = ServiceLocator::Instance().GetService<StoreManager>();
    int updates = 0;
    const auto updated = manager.OnStoreUpdate.Subscribe(nullptr, [&] { ++updates; });
    StoreItem pack, diamonds;
    pack.id = "plonko_starterpack";
    pack.diamonds = 500;
    pack.gold = 3000;
    diamonds.id = "small_diamond_pack";
    diamonds.diamonds = 300;
    diamonds.type = PackType::DiamondPack;
    ZazaVediv::Framework::Context::GetInstance().CreateContext("game_context");
    ZazaVediv::Framework::Context::GetInstance().PutData("game_context", "store_data", std::vector{pack, diamonds});
    // Starting from zero makes the amounts below the exact sum of what was bought.
    player.hardCurrency = player.softCurrency = 0;
    // Raises the event of a completed purchase directly, so no shop window or payment is involved.
    const auto buy = [&](const char* id) { store->OnPurchaseProduct.Raise({.id = id}); };

    buy("small_diamond_pack");
    EXPECT_EQ(player.hardCurrency, 300);
    EXPECT_TRUE(player.didIAP);
    // Diamonds alone do not remove the ads; the starter pack below does.
    EXPECT_FALSE(player.hasRemoveAds);

    buy("plonko_starterpack");
    buy("plonko_starterpack");
    // Two purchases of the pack, one grant: 300 + 500 = 800 diamonds, not 1300, and 3000 gold, not
    // 6000.
    EXPECT_EQ(player.hardCurrency, 800);
    EXPECT_EQ(player.softCurrency, 3000);
    EXPECT_TRUE(player.hasStarterPack);
    EXPECT_TRUE(player.hasRemoveAds);
    EXPECT_TRUE(HatFactory::Instance().GetHat("HatViking")->IsUnlocked());

    buy("plonko_skiprv");
    EXPECT_TRUE(player.hasSkipRV);
    EXPECT_EQ(ReadUi("rewarded.active"), "True");  // also in the middle of a battle

    for (int i = 0; i < 2; ++i) {
        manager.OnBuyCoinDoubler();
        manager.OnBuyRemoveAds();
    }
    // The counter has been running since before the purchases, so two is the number for the whole
    // test. Of the four calls above at most two were announced, and a repeated one does not count
    // again.
    EXPECT_EQ(updates, 2);
    // Clears the flag in memory only and starts the manager again, as after a restart: Start has
    // to bring it back from what was kept.
    manager.hasRemoveAds = false;
    manager.Start();
    EXPECT_TRUE(manager.hasRemoveAds);
    // The default is true, so false shows that the setting was really stored.
    EXPECT_FALSE(test.services.db.GetBool("ADS_ENABLED", true));
}
