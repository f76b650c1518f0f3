/*
 * Buys from a scripted shop through the real store services and checks what the game hears, what
 * is reported and which purchases stay open. Outcomes are added as words to one string in the
 * order in which they arrive, and Heard runs frames before it takes that string. Start can be
 * called again in the middle of a test: it replaces the services but keeps the files, which stands
 * for a restart of the program. Many tests rest on this, since a purchase must come back until its
 * goods are saved and not afterwards. The last test is apart from this and covers the retries of
 * the gaming platform service.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Application.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Time.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/CloudRuntime.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/Platform/Reachability.h"
#include "Engine/Shop/Shop.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/GamingServices/GamingPlatformService.h"
#include "Framework/Services/PurchaseScreening/IKIAPService.h"
#include "Framework/Services/StoreSystem/IAPStoreServiceAdapter.h"
#include "Framework/Services/StoreSystem/PurchaseHandlerService.h"
#include "Framework/Services/StoreSystem/ReceiptObject.h"
#include "Framework/Services/StoreSystem/StoreService.h"
#include "Framework/Services/TaskScheduler/TaskSchedulerService.h"
#include "LocalBackend/LocalBackend.h"
#include "Tests/Support/FullDisk.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestScreens.h"
#include "Tests/Support/TestServices.h"

using namespace ZazaVediv::Framework;
using Engine::PurchaseFailure;
using Engine::Shop;
using Engine::ShopAnswer;
using Engine::ShopProduct;

namespace {

const std::string kPack = "small_diamond_pack", kNoAds = "plonko_removeads";

// Prices are a whole number and its count of decimal places, so {499, 2} is 4.99. The third entry
// is known to the game but not to the shop, which must fail differently from an id that nobody
// knows.
struct TwoProducts : Config {
    std::vector<Product> DefaultProducts() const override {
        return {{.id = kPack, .defaultPriceDecimal = {499, 2}, .isConsumable = true},
                {.type = 3, .id = kNoAds, .defaultPriceDecimal = {799, 2}},
                {.id = "not in the shop"}};
    }
};

// Answers when the test says so, or at once.
struct Screening : AbstractService, IKIAPService {
    // Empty means that the answer is held back, and the test gives it later through complete.
    std::optional<ScreenData> answer = ScreenData{.ScreenAllowed = true};
    bool isDown = false;
    Engine::Callback<void(const ScreenData&)> complete;

    // isDown goes before any answer. A held-back call replaces the one before it in complete, so a
    // test that needs the older callback has to copy it first.
    void Screen(Engine::Callback<void(const ScreenData&)> onComplete, Engine::Callback<void()> onFail) override {
        if (isDown) onFail();
        else if (answer) onComplete(*answer);
        else complete = std::move(onComplete);
    }
    void FlushPersistentData() override {}
};

struct Attribution : AbstractService, IAttributionService {
    void SendEvent(AttributionEvent) override {}
    // Throws before the price is noted, so last keeps its former value when the report breaks.
    void SendRevenueEvent(Engine::Decimal price) override {
        if (isBroken) throw std::runtime_error("broken");
        last = price.ToText();
    }
    std::string last;
    bool isBroken = false;
};

// The whole way of a purchase, from the game's store to the shop and back.
class StoreTest : public testing::Test {
  protected:
    // Assigning a whole script also puts its other entries back to their defaults, so a refused
    // opening from an earlier test does not linger. The five frames give the shop time to open
    // before the test begins.
    void SetUp() override {
        Engine::SetReachability(Engine::Reachability::Local);
        Shop::Instance().script = {.buying = ShopAnswer::Yes};
        Start();
        RunFrames(5);
    }

    void TearDown() override { Shop::Instance().KeepIn(folder / "closed"); }  // it waits for what it is still writing

    // The program starts, with what was kept.
    void Start() {
        // The order matters: the old services go before the loop is reset, and the folders are set
        // before the new services are made and loaded. The attribution, heard and goodsSize stay
        // as they are, while the analytics log starts out empty.
        ServiceLocator::Instance().Destroy();
        Engine::Loop::Reset();
        Engine::PreferenceStore::Instance().KeepIn(folder / "preferences");
        Shop::Instance().KeepIn(folder / "purchases");
        analytics = std::make_shared<AnalyticsLog>();
        screening = std::make_shared<Screening>();
        handler = std::make_shared<PurchaseHandlerService>();
        store = std::make_shared<IAPStoreServiceAdapter>(TwoProducts());
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IPersistencyService>(std::make_shared<PersistencyService>())
                                                    .Add<IAnalyticsService>(analytics)
                                                    .Add<IAttributionService>(attribution)
                                                    .Add<IKIAPService>(screening)
                                                    .Add<IStoreService>(std::make_shared<StoreService>())
                                                    .Add<IPurchaseHandlerService>(handler)
                                                    .Add<IStore>(store));
        // The store is new after each Start, so the game has to listen anew. What it gives is
        // saved as goodsSize characters, which lets a test make the record too large for the disk.
        store->OnPurchaseProduct
            .Subscribe(nullptr,
                       [this](const Product& product) {
                           // Breaks once and then heals itself. It throws before the word is added
                           // and before anything is saved, so the purchase counts as not given.
                           if (std::exchange(isGameBroken, false)) throw std::runtime_error("broken");
                           heard += "given " + product.id + " ";
                           ServiceLocator::Instance().GetService<IPersistencyService>().SetString(
                               "goods", std::string(goodsSize, 'x'));
                       })
            .Keep();
    }

    // Each way a purchase can end adds its own word. The confirmation also commits the item, so
    // nothing remains on the handler's list after an ordinary purchase.
    void Buy(const std::string& id) {
        const auto confirm = [this](const Product& product) {
            EXPECT_TRUE(handler->Commit(product.id)) << "it is on the list by now";
            heard += "confirmed ";
            return true;
        };
        store->PurchaseProductWithID(
            id, confirm, [this](StoreError error) { heard += Engine::EnumName(error) + " "; },
            [this] { heard += "deferred "; });
    }
    // Eight frames are enough for a purchase to go all the way. Tests that wait for a timeout or
    // for a repeated save pass more.
    std::string Heard(int frames = 8) {
        RunFrames(frames);
        return std::exchange(heard, "");
    }

    TemporaryFolder folder;
    std::shared_ptr<AnalyticsLog> analytics;
    // Made once for the whole test and handed to each new set of services, so last outlives a
    // restart.
    std::shared_ptr<Attribution> attribution = std::make_shared<Attribution>();
    std::shared_ptr<Screening> screening;
    std::shared_ptr<PurchaseHandlerService> handler;
    std::shared_ptr<IAPStoreServiceAdapter> store;
    std::string heard;
    bool isGameBroken = false;
    size_t goodsSize = 0;
};

}  // namespace

TEST_F(StoreTest, APurchaseIsScreenedGivenReportedAndConfirmed) {
    EXPECT_EQ(store->GetProductWithID(kPack)->localPrice, "4.99");
    EXPECT_EQ(store->GetProductWithID(kPack)->currencyText, "USD");
    Buy(kPack);
    // The confirmation comes before the goods, and both come exactly once.
    EXPECT_EQ(Heard(), "confirmed given small_diamond_pack ");
    EXPECT_FALSE(handler->HasUnhandledPurchaseItem());
    EXPECT_EQ(attribution->last, "4.99");
    ASSERT_EQ(analytics->events.size(), 2u);
    EXPECT_EQ(analytics->events[0], "ofac_iap_status type=iap_ok");
    const std::string& revenue = analytics->events[1];
    // The revenue is reported in hundredths: 4.99 becomes 499.
    EXPECT_TRUE(revenue.starts_with("revenue 499 receipt=")) << revenue;
    // The spaces around the parts make sure that whole entries match and not just the beginning of
    // a longer value.
    for (const char* part : {" signature=test purchase productId=small_diamond_pack ", " productType=Consumable ",
                             " isoCurrencyCode=USD localizedPrice=4.99 transactionID="}) {
        EXPECT_NE(revenue.find(part), revenue.npos) << part;
    }
    EXPECT_TRUE(Shop::Instance().Purchases().open.empty());
}

TEST_F(StoreTest, APurchaseDoesNotNeedItsReport) {
    const LogWatch log;
    // The revenue report now throws. The goods must still be given and the purchase closed, or a
    // broken report would bring it back at every start.
    attribution->isBroken = true;
    Buy(kPack);
    EXPECT_EQ(Heard(), "confirmed given small_diamond_pack ");
    EXPECT_TRUE(Shop::Instance().Purchases().open.empty());
}

TEST_F(StoreTest, EveryRefusalReachesTheGame) {
    const LogWatch log;
    const auto heardOfBuying = [this](const std::string& id) {
        Buy(id);
        return Heard();
    };
    // An id missing from the game's own list is refused as not available. One that is on the list
    // but not in the shop is an error of the store.
    EXPECT_EQ(heardOfBuying("unknown"), "PRODUCT_NOT_AVAILABLE ");
    EXPECT_EQ(heardOfBuying("not in the shop"), "STORE_ERROR ");

    Shop::Instance().script.buying = ShopAnswer::No;
    // Three reasons have an error of their own. The others, even a bare 17, end as STORE_ERROR.
    constexpr std::pair<PurchaseFailure, const char*> kReasons[] = {
        {PurchaseFailure::UserCancelled, "PURCHASE_CANCELLED "},
        {PurchaseFailure::DuplicateTransaction, "ALREADY_OWNED "},
        {PurchaseFailure::ExistingPurchasePending, "PURCHASE_PENDING "},
        {PurchaseFailure::PaymentDeclined, "STORE_ERROR "},
        {PurchaseFailure{17}, "STORE_ERROR "}};
    for (const auto& [reason, error] : kReasons) {
        Shop::Instance().script.buyingFailure = reason;
        EXPECT_EQ(heardOfBuying(kPack), error);
    }
    Shop::Instance().script.buying = ShopAnswer::Yes;

    Engine::SetReachability(Engine::Reachability::None);
    EXPECT_EQ(heardOfBuying(kPack), "NO_ANSWER ");
    // With the local backend running, the lack of a connection no longer stops a purchase.
    ZazaVediv::LocalBackend::Start();
    EXPECT_EQ(heardOfBuying(kPack), "confirmed given small_diamond_pack ") << "nothing leaves the machine";
    Engine::SetReachability(Engine::Reachability::Local);

    // Allowed in general, but with purchases among the blocked features: the block wins.
    screening->answer = ScreenData{true, BlockingFeatures::IAP};
    EXPECT_EQ(heardOfBuying(kPack), "STORE_ERROR ");
    EXPECT_EQ(analytics->events.back(), "ofac_iap_status type=iap_banned");
    screening->isDown = true;
    EXPECT_EQ(heardOfBuying(kPack), "NO_ANSWER ") << "nobody has refused anything";
    EXPECT_TRUE(Shop::Instance().Purchases().open.empty());

    // Moving the shop to another folder leaves it without fetched products. This comes last
    // because nothing can be bought in this test afterwards.
    Shop::Instance().KeepIn(folder / "closed");
    EXPECT_EQ(heardOfBuying(kPack), "PRODUCTS_NOT_FETCHED ");
}

TEST_F(StoreTest, ScreeningMayTakeThirtySeconds) {
    screening->answer = std::nullopt;
    // With the scale at 0 the game's time stands still, so the limit must be measured in real time
    // or it would not be reached.
    Engine::Time::SetScale(0);  // as while the store is open
    Buy(kPack);
    // At 60 frames a second, thirty seconds are 1800 frames. After 1798 nothing may have been
    // heard, and five more go past the limit.
    EXPECT_EQ(Heard(1798), "");
    EXPECT_EQ(Heard(5), "NO_ANSWER ");
    EXPECT_EQ(analytics->events.back(), "ofac_iap_status type=did_timeout");
    // The purchase has already been reported as failed, so this answer must not start it after
    // all.
    screening->complete({.ScreenAllowed = true});
    EXPECT_EQ(Heard(), "") << "too late";
}

TEST_F(StoreTest, WhoLeavesDuringTheScreeningHasWithdrawn) {
    screening->answer = std::nullopt;
    Buy(kPack);
    // A copy, because the second purchase puts its own callback into complete.
    const auto first = screening->complete;
    store->WithdrawPurchase(kPack);
    EXPECT_EQ(Heard(), "PURCHASE_CANCELLED ");
    Buy(kPack);
    // Both purchases are for the same product, so the id alone cannot tell the answers apart. The
    // old answer must not let the new purchase through.
    first({.ScreenAllowed = true});
    EXPECT_EQ(Heard(), "") << "that was the answer to the other one";
    screening->complete({.ScreenAllowed = true});
    store->WithdrawPurchase(kPack);  // too late
    EXPECT_EQ(Heard(), "confirmed given small_diamond_pack ");
}

TEST_F(StoreTest, APurchaseWithoutAReadableOrderIsGivenEachTime) {
    // The receipt yields no order id by which a repeat could be recognised. Giving the goods twice
    // is preferred to not giving them at all.
    ShopProduct sold{.offer = {kPack, kPack}, .isAvailable = true, .receipt = "unreadable"};
    const LogWatch log;
    for (int i = 0; i < 2; ++i) {
        Shop::Instance().OnPurchase.Raise(sold);
        EXPECT_EQ(Heard(), "given small_diamond_pack ");
    }
}

// The shop's own file is small and fits on the disk, the player's record does not.
TEST_F(StoreTest, APurchaseStaysOpenUntilWhatWasGivenIsOnTheDisk) {
    // Twice what the full disk below takes, so saving the goods must fail.
    goodsSize = 20'000;
    const auto isOpen = [] { return !Shop::Instance().Purchases().open.empty(); };
    const auto buyWithFullDisk = [&] {
        // Both objects end with the lambda, so there is room on the disk again as soon as it
        // returns.
        const LogWatch log;
        const FullDisk disk(10'000);
        Buy(kPack);
        // The long wait leaves time for several attempts to save, yet the error may be logged just
        // once.
        EXPECT_EQ(Heard(300), "confirmed given small_diamond_pack ");
        EXPECT_TRUE(isOpen());
        EXPECT_EQ(log.Count(Engine::Log::Channel::Error), 1) << "told of once";
    };
    buyWithFullDisk();
    // The goods were lost with the restart, so the open purchase has to be given again.
    Start();
    EXPECT_EQ(Heard(), "given small_diamond_pack ");
    EXPECT_FALSE(isOpen());

    buyWithFullDisk();
    // Without a restart the game still has the goods. They only need to be saved, which closes the
    // purchase without giving it twice.
    EXPECT_EQ(Heard(120), "") << "there is room again";
    EXPECT_FALSE(isOpen());
    Start();
    EXPECT_EQ(Heard(), "");
}

TEST_F(StoreTest, WhatWasDeferredIsGivenAfterTheNextStart) {
    Shop::Instance().script.buying = ShopAnswer::Defer;
    Buy(kPack);
    EXPECT_EQ(Heard(), "deferred ");
    // The callbacks passed to Buy are gone after the restart. So the goods are given without a
    // confirmation, and the item stays on the handler's list.
    Start();
    EXPECT_EQ(Heard(), "given small_diamond_pack ");
    EXPECT_TRUE(handler->HasUnhandledPurchaseItem());
    // The list itself outlives a restart, and so does its being emptied by CommitAll below.
    Start();
    EXPECT_TRUE(handler->HasUnhandledPurchaseItem()) << "until the player has been told";
    handler->CommitAll();
    EXPECT_EQ(Heard(), "");
    Start();
    EXPECT_FALSE(handler->HasUnhandledPurchaseItem());
}

TEST_F(StoreTest, WhatIsBoughtWhileNobodyListensIsGivenAfterTheNextStart) {
    // With no listener the purchase is neither confirmed nor given, and it must stay open. Start
    // subscribes again and thereby receives it.
    ServiceLocator::Instance().GetService<IStoreService>().ClearListeners();
    Buy(kPack);
    EXPECT_EQ(Heard(), "");
    Start();
    EXPECT_EQ(Heard(), "given small_diamond_pack ");
}

TEST_F(StoreTest, APurchaseIsGivenOnceWhereverTheProgramEnds) {
    // While it is given: it comes again.
    isGameBroken = true;
    {
        const LogWatch log;
        Buy(kPack);
        EXPECT_EQ(Heard(), "confirmed ");
    }
    Start();
    EXPECT_EQ(Heard(), "given small_diamond_pack ");

    // After it was saved, before the shop has written down that it is confirmed.
    Engine::NextFrame([this] { Buy(kNoAds); });
    // Copies the shop's file before each frame until something is heard. The last copy is
    // therefore from just before the frame in which the goods were given, when the purchase was
    // still open.
    while (heard.empty()) {
        std::filesystem::copy_file(folder / "purchases", folder / "before",
                                   std::filesystem::copy_options::overwrite_existing);
        RunFrames(1);
    }
    EXPECT_EQ(Heard(), "confirmed given plonko_removeads ");
    // Puts the older file back after the goods have been saved, as if the program had ended before
    // the shop wrote its own.
    std::filesystem::copy_file(folder / "before", folder / "purchases",
                               std::filesystem::copy_options::overwrite_existing);
    Start();
    // The shop offers the purchase again, but the saved record knows it. Nothing is given, and the
    // purchase is merely closed.
    EXPECT_EQ(Shop::Instance().Purchases().open.size(), 1u);
    EXPECT_EQ(Heard(), "");
    EXPECT_TRUE(Shop::Instance().Purchases().open.empty());
}

TEST_F(StoreTest, WhatIsRestoredIsGivenAndNotCountedAgain) {
    Buy(kNoAds);
    EXPECT_EQ(Heard(), "confirmed given plonko_removeads ");
    // Cleared as it is read, so that a report made by the restoring would be seen below.
    EXPECT_EQ(std::exchange(attribution->last, ""), "7.99");
    EXPECT_TRUE(analytics->events.back().starts_with("revenue 799 "));
    analytics->events.clear();
    store->RestorePurchases([this](bool success) { heard += success ? "restored " : "not restored "; });
    EXPECT_EQ(Heard(), "restored given plonko_removeads ");
    EXPECT_EQ(attribution->last, "");
    EXPECT_EQ(analytics->events, std::vector<std::string>());
}

TEST_F(StoreTest, TellsWhateverElseOneAsksIt) {
    const LogWatch log;
    auto& service = ServiceLocator::Instance().GetService<IStoreService>();
    EXPECT_TRUE(store->CanMakePurchase());
    EXPECT_EQ(store->GetProductWithType(3)->id, kNoAds);
    EXPECT_LT(store->GetProductWithID(kPack)->CompareTo({.priceText = "5"}), 0);
    EXPECT_EQ(service.GetProduct(kNoAds).LocalizedPrice.ToText(), "7.99");
    EXPECT_FALSE(service.GetProduct("unknown").AvailableToPurchase);
    EXPECT_EQ(service.GetSubscriptionInfo(kNoAds).IsSubscribed, SubscriptionInfoState::Unsupported);

    // What the setter returns replaces the usual properties, so the event below carries a=b and no
    // receipt.
    service.SetCustomServerRevenueEventPropertiesFieldsSetter([](const EventData&) { return EventData{{"a", "b"}}; });
    // Unlike the one in Buy, this confirmation does not commit, and it looks at the handler's
    // lists while the item is on them. It adds no word, which is why only the giving is heard.
    const auto confirm = [this](const Product&) {
        EXPECT_EQ(handler->GetPurchaseItemList().at(0).LocalizedPrice.ToText(), "7.99");
        EXPECT_EQ(handler->GetStoreItemList().at(0).Id(), kNoAds);
        return true;
    };
    const auto fail = [this](StoreError error) { heard += Engine::EnumName(error) + " "; };
    store->PurchaseProductWithType(3, confirm, fail, nullptr);
    EXPECT_TRUE(store->IsPurchasingProduct());
    EXPECT_EQ(Heard(), "given plonko_removeads ");
    EXPECT_FALSE(store->IsPurchasingProduct());
    EXPECT_EQ(analytics->events.back(), "revenue 799 a=b");
    store->PurchaseProductWithType(9, confirm, fail, nullptr);
    EXPECT_EQ(Heard(), "PRODUCT_NOT_AVAILABLE ");

    EXPECT_TRUE(Config::CheckAndFireFirstPurchase());
    EXPECT_FALSE(Config::CheckAndFireFirstPurchase());

    EXPECT_TRUE(handler->WaitForStoreInitialization().get());
    Shop::Instance().script.opening = ShopAnswer::No;
    Start();
    // The answer is asked for after the frames, because the opening of the shop moves on only
    // while the loop runs.
    auto opening = handler->WaitForStoreInitialization();
    RunFrames(5);
    EXPECT_FALSE(opening.get());
}

TEST_F(StoreTest, ReceiptsAreReadAsFarAsTheyMakeSense) {
    const LogWatch log;
    const std::string payload = R"({"json":"{\"orderId\":\"o1\"}","signature":"s1"})";
    // The payload holds JSON within JSON and may come bare or wrapped in the shop's receipt. A
    // wrapper with an unreadable payload still gives a receipt, whose two empty fields leave just
    // the space between them. Text that is not an object gives none.
    const std::pair<std::string, const char*> cases[] = {
        {Engine::ToJson(Engine::ShopReceipt{"Desktop", "t1", payload}), "o1 s1"},
        {payload, "o1 s1"},
        {Engine::ToJson(Engine::ShopReceipt{"Desktop", "t1", "what?"}), " "},
        {"[]", "none"},
        {"", "none"},
    };
    for (const auto& [text, expected] : cases) {
        const auto receipt = ParseReceiptObject(text);
        // Follows the pointer, so it is called only when there is a receipt.
        const auto read = [&] {
            return receipt->androidReceipt.jsonObject.orderId + " " + receipt->androidReceipt.Signature;
        };
        EXPECT_EQ(receipt ? read() : "none", expected) << text;
    }
}

TEST_F(StoreTest, NobodyNeedsToListen) {
    const LogWatch log;
    // Every callback is null, for products that exist and for ones that do not. A missing listener
    // must neither crash nor keep the goods from being given.
    const auto callAll = [this] {
        store->FetchProducts(nullptr);
        store->RestorePurchases(nullptr);
        for (const std::string& id : {kPack, std::string("unknown")}) {
            store->PurchaseProductWithID(id, nullptr, nullptr, nullptr);
        }
        for (const int type : {3, 9}) store->PurchaseProductWithType(type, nullptr, nullptr, nullptr);
        handler->EnsureStoreInitialization(nullptr);
    };
    Start();
    // No frame has run since Start, so these purchases come too early. They fail silently, and
    // only the opening is heard afterwards.
    callAll();  // before the store is open
    handler->EnsureStoreInitialization([this](bool success) { heard += success ? "open " : "shut "; });
    EXPECT_EQ(Heard(), "open ");
    callAll();
    EXPECT_EQ(Heard(), "given small_diamond_pack given plonko_removeads ");
}

TEST_F(StoreTest, AFailedFetchCanBeTriedAgain) {
    const LogWatch log;
    Shop::Instance().script.opening = ShopAnswer::No;
    Start();
    const auto note = [this](bool success) { heard += success ? "fetched " : "not fetched "; };
    // The first listener throws, and the second must still get its answer.
    store->FetchProducts([](bool) { throw std::runtime_error("a broken screen"); });
    store->FetchProducts(note);
    EXPECT_EQ(Heard(), "not fetched ");
    Buy(kPack);
    EXPECT_EQ(Heard(), "PRODUCTS_NOT_FETCHED ");
    Shop::Instance().script.opening = ShopAnswer::Yes;
    // A failed fetch is not final: with the shop willing again, a new call starts over and
    // succeeds.
    store->FetchProducts(note);
    EXPECT_EQ(Heard(), "fetched ");
}

TEST(GamingPlatformServiceTest, TriesAgainAfterGrowingPauses) {
    const LogWatch log;
    Engine::Loop::Reset();
    ContextBuilder::Create()
        .BeginContext("GamingPlatformService")
        .PutData("GamingPlatformServiceRetryUntilSuccess", true);
    const auto service = std::make_shared<GamingPlatformService>();
    ServiceLocator::Instance().LoadServices(ServiceBatch().Add<IGamingPlatformService>(service));
    Engine::CloudRuntime::works = false;
    std::string heard;
    const auto failed = service->OnInitializationFailed.Subscribe(nullptr, [&] { heard += "event "; });
    service->Initialize();
    // With the call before, three calls are made while one attempt is under way. Both callbacks
    // are answered, but the event comes once, so the calls share that attempt.
    for (int i = 0; i < 2; ++i) service->Initialize([&](auto state) { heard += Engine::EnumName(state) + " "; });
    RunFrames(2);
    EXPECT_EQ(heard, "InitializationFailed InitializationFailed event ");
    // After a failure the state goes back to Uninitialized, from which the next attempt can start.
    EXPECT_EQ(service->State(), GamingPlatformServiceState::Uninitialized);
    // At 60 frames a second the first pause ends after about 120 frames, and the runtime still
    // fails then. It is repaired only afterwards, so that a second, longer pause begins.
    RunFrames(125);  // two seconds, and the second failure
    Engine::CloudRuntime::works = true;
    // The second pause takes about 180 frames from the second failure. After 170 more the service
    // must still be waiting, and the 20 that follow carry it past the end.
    RunFrames(170);
    EXPECT_EQ(service->State(), GamingPlatformServiceState::Uninitialized);
    RunFrames(20);  // three seconds
    EXPECT_EQ(service->State(), GamingPlatformServiceState::Initialized);
}
