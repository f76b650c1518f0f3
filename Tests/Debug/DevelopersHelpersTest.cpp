/*
 * Tests the small helpers for developers: a store that sells without a shop, a keeper of scores,
 * access to the inner services of the purchase handler, simulated returns from the web store, and
 * log lines that name the class writing them. The tests share no fixture; those that need a
 * database create TestServices first, because the helpers reach it without being handed it.
 * Callbacks write into local texts and counters, which are then compared.
 */
#include <gtest/gtest.h>

#include "Debug/C_Debug_.h"
#include "Debug/ClassUtils.h"
#include "Debug/MockStoreProvider.h"
#include "Debug/ScoreManager.h"
#include "Debug/WebStoreHooks.h"
#include "Engine/Platform/AppLinks.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Services/GiftsAndOffers/CRMRecords.h"
#include "Game/Services/StoreConfig.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TestServices.h"

using namespace ZazaVediv;
using Framework::Product, Framework::StoreError;

// Everything that the game offers can be bought, and what it does not offer fails.
TEST(MockStoreProviderTest, ConfirmsEveryPurchaseAtOnce) {
    TestServices services;
    // The store gets just its configuration, yet its purchases are noted in `services.db`, so the
    // services have to exist before it.
    Framework::MockStoreProvider store{Plonko::StoreConfig()};
    std::string heard;
    store.OnPurchaseProduct.Subscribe(nullptr, [&](const Product& product) { heard += "sold " + product.id; }).Keep();
    const auto confirm = [&](const Product& product) {
        heard += product.id + ", ";
        // The sale is announced even after a false, so the answer of this callback does not decide
        // about the purchase.
        return false;  // which nobody asks for
    };
    const auto fail = [&](StoreError error) { heard += "failed " + std::to_string(static_cast<int>(error)); };

    store.PurchaseProductWithID("plonko_skiprv", confirm, fail, nullptr);
    // Exchange reads and empties the text in one step, so the next purchase is judged alone. The
    // order in the text counts: the confirmation comes before the event.
    EXPECT_EQ(std::exchange(heard, ""), "plonko_skiprv, sold plonko_skiprv");
    EXPECT_TRUE(services.db.GetBool("trysyncdidiap"));
    store.PurchaseProductWithType(1, confirm, fail, nullptr);
    // A purchase by type calls the confirmation but does not raise the event, hence no "sold".
    EXPECT_EQ(std::exchange(heard, ""), "small_diamond_pack, ");
    store.PurchaseProductWithID("a castle", confirm, fail, nullptr);
    EXPECT_EQ(std::exchange(heard, ""), "failed 1");
}

TEST(ScoreManagerTest, KeepsTheBestScore) {
    TestServices services;
    // Stored before Awake, which takes the best score from there.
    services.db.SetInt("highscore", 100);
    Plonko::Debug::ScoreManager scores;
    scores.Awake();
    const auto both = [&] { return std::to_string(scores.GetScore()) + " " + std::to_string(scores.GetHighScore()); };
    scores.SetScore(90);
    EXPECT_EQ(both(), "90 100");
    scores.SetScore(150);
    EXPECT_EQ(both(), "150 150");
    // Unlike SetScore, which raises the best score when it is beaten, this call sets it outright:
    // 150 falls to 10, and the database follows at once.
    scores.SetHighScore(10);
    EXPECT_EQ(services.db.GetInt("highscore"), 10);
}

namespace {

// A store that is not initialized, has no products and ignores orders, so that whatever the
// purchase handler achieves with it comes from its own stored data.
struct ClosedStore : Framework::IStoreService {
    bool Initialized() const override { return false; }
    std::vector<Framework::StoreProduct> Products() const override { return {}; }
    Framework::StoreSubscriptionInfo GetSubscriptionInfo(const std::string&) const override { return {}; }
    void SetCustomServerRevenueEventPropertiesFieldsSetter(RevenueFieldsSetter) override {}
    void Initialize(const std::vector<Framework::StoreProductDefinition>&) override {}
    void Purchase(const std::string&) override {}
    void WithdrawPurchase(const std::string&) override {}
    void RestorePurchases() override {}
};

}  // namespace

TEST(ClassUtilsTest, PutsOtherServicesBehindThePurchaseHandler) {
    using Ref = Source::Framework::IAPStore::UnitTest::ClassUtils::PurchaseHandlerServiceRef;
    TestServices services;
    ClosedStore store;
    Framework::PurchaseHandlerService handler;
    EXPECT_FALSE(Ref::GetStoreService(handler) || Ref::GetPersistencyService(handler));
    // The field exists but holds another type of service. The type asked for has to fit the field,
    // or the access throws.
    EXPECT_THROW(Ref::GetField<Framework::IStoreService>(handler, "_persistencyService"), Engine::InvalidArgument);
    Ref::SetStoreService(handler, &store);
    Ref::SetPersistencyService(handler, &services.db);
    // Has to be in the database before Awake, which reads the purchases still waiting to be
    // committed.
    services.db.SetString(Ref::GetPurchaseHandlerPersistencyKey(), R"({"purchaseInfoList":[{"ProductId":"hat"}]})");
    handler.Awake();
    EXPECT_TRUE(handler.Commit("hat"));
    // "hat" was the one purchase waiting. With the list empty the key itself is removed.
    EXPECT_FALSE(services.db.HasKey(Ref::GetPurchaseHandlerPersistencyKey()));
}

TEST(WebStoreHooksTest, PlayTheWebStore) {
    // The blanks around 12 are there on purpose: the links below must carry the number without
    // them.
    Framework::ContextBuilder::Create()
        .BeginContext("ctx/qwebstoreservice")
        .PutData("Host", std::vector<std::string>{"shop.example"})
        .PutData("TarvoAppId", " 12 ")
        .EndContext()
        .BeginContext("ctx/crmservice");
    std::string heard;
    const auto links = Engine::AppLinks::OnOpened.Subscribe(nullptr, [&](const std::string& link) { heard = link; });
    Plonko::Debug::WebStoreHooks::SimulateBounce();
    // Only the beginning is compared, since what follows "duuid=" is left open.
    EXPECT_TRUE(heard.starts_with("https://shop.example/store-open/12?duuid=")) << heard;

    int amount = 0;
    // Stands in for the game's way of handing out gifts and adds up the amounts. The total of 6
    // shows that the completed purchase reached it.
    const auto give = [&](const std::vector<Framework::RedeemGiftData>& gifts) {
        for (const auto& gift : gifts) amount += gift.amount;
        return true;
    };
    Framework::Context::GetInstance().PutData("ctx/crmservice", "redeemgiftimpl",
                                              Framework::RedeemGiftImplementation(give), true);
    Plonko::Debug::WebStoreHooks::SimulatePurchaseCompleted();
    EXPECT_EQ(heard, "https://shop.example/store-return/12");
    EXPECT_EQ(amount, 6);
    // The context is shared by the whole process and holds a callback that refers to the local
    // `amount`, so it has to go before this test ends.
    Framework::Context::Destroy();
}

namespace {

// The log calls are given no class, so the name must come from the place of the call. Sell has a
// return type with colons, commas and brackets of its own, none of which may end up in the name.
struct Shop {
    static std::string Name() { return CustomLog::C_Debug_::CurrentClass(); }
    std::vector<std::pair<int, int>> Sell(int) const {
        CustomLog::C_Debug_::LogWarning("boom");
        CustomLog::C_Debug_::LogError("boom");
        return {};
    }
};

}  // namespace

TEST(C_Debug_Test, TellsWhichClassWrites) {
    LogWatch log;
    Shop().Sell(1);
    // Stops before lines are read that were not written.
    ASSERT_EQ(log.lines.size(), 2);
    EXPECT_EQ(log.lines[0].text, "ENGINE : [Shop] : boom");
    // The two texts differ by one blank: a warning has it after the second colon, an error does
    // not.
    EXPECT_EQ(log.lines[1].text, "ENGINE : [Shop] :boom");
    EXPECT_EQ(Shop::Name(), "[Shop]");
}
