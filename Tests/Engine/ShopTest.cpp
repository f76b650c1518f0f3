/*
 * Checks how a shop sells, delivers, records and restores purchases, with the answers set through
 * shop->script. Start builds a Shop over the folder, subscribes to its events, opens two products
 * and runs a few frames. The subscribers append words to heard, which Heard hands over and
 * empties. A new Shop object takes over at a later Start, so what it still knows has to come from
 * the files in the folder. Several tests therefore destroy the shop, replace a file and start
 * again.
 */
#include "Engine/Shop/Shop.h"

#include <gtest/gtest.h>

#include "Engine/Core/EnumNames.h"
#include "Engine/Graphics/Canvas.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Records/Json.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/Script.h"
#include "Engine/Shop/PurchaseSheet.h"
#include "Tests/Support/FullDisk.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestScreens.h"

using namespace Engine;

namespace {

const std::string kPack = "small_diamond_pack", kNoAds = "plonko_removeads";

// A program that sells two products and writes down what it hears. It confirms a purchase when the test says so.
class ShopTest : public testing::Test {
  protected:
    void SetUp() override {
        RegisterScripts<Canvas>();
        Start();
    }

    // Stands for a new launch of the program. The subscriptions come before Open, so that
    // purchases delivered again during the five frames land in heard. Nothing empties heard here,
    // so a test has to read it before its next HeardOfBuying.
    void Start() {
        Loop::Reset();
        shop = std::make_unique<Shop>();
        shop->script.buying = ShopAnswer::Yes;
        shop->KeepIn(folder / "purchases");
        shop->OnPurchase
            .Subscribe(nullptr, [this](const auto& product) { heard += "bought " + product.offer.id + " "; })
            .Keep();
        shop->OnPurchaseFailed.Subscribe(nullptr, [this](const auto&, auto why) { heard += EnumName(why) + " "; })
            .Keep();
        shop->OnDeferred.Subscribe(nullptr, [this](const auto&) { heard += "deferred "; }).Keep();
        shop->OnOpeningFailed.Subscribe(nullptr, [this](auto why) { heard += EnumName(why) + " "; }).Keep();
        shop->Open({{kPack, kPack, ShopProductType::Consumable}, {kNoAds, kNoAds, ShopProductType::NonConsumable}});
        RunFrames(5);
    }
    // The frames run first, so that answers still on their way are included.
    std::string Heard(int frames = 5) {
        RunFrames(frames);
        return std::exchange(heard, "");
    }
    // Answers must come in a later frame and not inside Buy. The check needs heard to be empty
    // before the call too: words left over from a Start would fail it.
    std::string HeardOfBuying(const std::string& id, ShopAnswer answer = ShopAnswer::Yes) {
        shop->script.buying = answer;
        shop->Buy(id);
        EXPECT_EQ(heard, "") << "inside the call";
        return Heard();
    }

    // Declared before shop and so destroyed after it: the folder is still there while the shop
    // finishes its reserve copy.
    TemporaryFolder folder;
    std::unique_ptr<Shop> shop;
    std::string heard;
};

}  // namespace

TEST_F(ShopTest, APurchaseIsDeliveredAtEveryStartUntilItIsConfirmed) {
    EXPECT_EQ(HeardOfBuying(kPack), "bought small_diamond_pack ");
    // The first purchase is not confirmed yet, so a second one of the same product is refused.
    EXPECT_EQ(HeardOfBuying(kPack), "ExistingPurchasePending ");
    for (int i = 0; i < 2; ++i) {
        Start();
        EXPECT_EQ(Heard(), "bought small_diamond_pack ");
    }
    shop.reset();                             // waits for the reserve copy
    ReplaceFile(folder / "purchases", "{}");  // another computer, which shares the folder, knows nothing of it
    // The main file holds no purchase now, so the delivery has to come from the reserve copy.
    Start();
    EXPECT_EQ(Heard(), "bought small_diamond_pack ");
    shop->Confirm(kPack);
    RunFrames(1);
    Start();
    EXPECT_EQ(Heard(), "");
    EXPECT_EQ(HeardOfBuying(kPack), "bought small_diamond_pack ") << "as often as one likes";
    // Two payments, although the first purchase was delivered four times.
    EXPECT_EQ(shop->Purchases().paid.at(kPack), 2);
}

TEST_F(ShopTest, WhatTwoComputersBoughtIsDeliveredOneAfterTheOther) {
    HeardOfBuying(kPack);
    const std::string here = shop->Purchases().open.front().order;
    shop.reset();  // waits for the reserve copy
    PurchaseRecords theirs;
    const std::string there = theirs.Open(kPack).order;
    ReplaceFile(folder / "purchases", ToJson(theirs));
    // The other computer's reserve names an order of its own. Nothing is heard after the two
    // confirmations below, so that order is not delivered here.
    theirs.open.front().order = "delivered there";
    ReplaceFile(folder / "purchases.reserve-there", ToJson(theirs));
    Start();
    // The order in the shared file comes first. Confirming it lets the one from this computer's
    // reserve follow within the next frames, without another Start.
    for (const std::string& order : {there, here}) {
        EXPECT_EQ(Heard(), "bought small_diamond_pack ");
        EXPECT_EQ(shop->Purchases().open.front().order, order);
        shop->Confirm(kPack);
    }
    EXPECT_EQ(Heard(), "");
}

TEST_F(ShopTest, ASubscriptionThatWasPaidForGoesOn) {
    // Start opened the product as a non-consumable, which gives neither yes nor no. Opened again
    // as a subscription, it answers false until the purchase is confirmed.
    EXPECT_EQ(shop->IsSubscribed(kNoAds), std::nullopt);
    shop->Open({{kNoAds, kNoAds, ShopProductType::Subscription}});
    RunFrames(2);
    EXPECT_EQ(shop->IsSubscribed(kNoAds), false);
    HeardOfBuying(kNoAds);
    shop->Confirm(kNoAds);
    EXPECT_EQ(shop->IsSubscribed(kNoAds), true);
}

TEST_F(ShopTest, WhatIsBoughtForGoodIsBoughtOnceAndCanBeRestored) {
    HeardOfBuying(kNoAds);
    shop->Confirm(kNoAds);
    RunFrames(1);
    shop.reset();                             // waits for the reserve copy
    ReplaceFile(folder / "purchases", "{}");  // another computer, which shares the folder, has bought nothing
    Start();
    EXPECT_EQ(HeardOfBuying(kNoAds), "DuplicateTransaction ");
    shop->Restore([this](bool success) { heard += success ? "restored " : "not restored "; });
    EXPECT_EQ(Heard(), "restored bought plonko_removeads ");
    // Restoring delivers again without a payment, so the count stays at 1.
    EXPECT_EQ(shop->Purchases().paid.at(kNoAds), 1);
    shop->script.restoring = ShopAnswer::No;
    shop->Restore([this](bool success) { heard += success ? "restored " : "not restored "; });
    EXPECT_EQ(Heard(), "not restored ");
}

TEST_F(ShopTest, AnswersAsTheSettingsSay) {
    shop->script.buyingFailure = PurchaseFailure::SignatureInvalid;
    EXPECT_EQ(HeardOfBuying(kPack, ShopAnswer::No), "SignatureInvalid ");
    // A purchase that gets no answer does not block the product: the next one reaches its own
    // answer instead of ExistingPurchasePending.
    EXPECT_EQ(HeardOfBuying(kPack, ShopAnswer::Never), "");

    EXPECT_EQ(HeardOfBuying(kPack, ShopAnswer::Defer), "deferred ");
    EXPECT_FALSE(shop->Purchases().paid.contains(kPack));
    Start();
    EXPECT_EQ(Heard(), "bought small_diamond_pack ");

    EXPECT_EQ(HeardOfBuying(kNoAds, ShopAnswer::Late), "");
    EXPECT_EQ(Heard(3600), "bought plonko_removeads ");

    // Leaves out KeepIn and the purchase events, and adds no space after the name, so the expected
    // words differ from those above. The answer is set before Open, which asks for it.
    const auto openAnew = [this](ShopAnswer answer) {
        shop = std::make_unique<Shop>();
        shop->script.opening = answer;
        shop->OnOpeningFailed.Subscribe(nullptr, [this](auto why) { heard += EnumName(why); }).Keep();
        shop->Open({{"unknown", "unknown"}});
        return Heard();
    };
    EXPECT_EQ(openAnew(ShopAnswer::No), "PurchasingUnavailable");
    EXPECT_EQ(openAnew(ShopAnswer::Yes), "NoProductsAvailable");
    EXPECT_EQ(openAnew(ShopAnswer::Never), "");
}

TEST_F(ShopTest, WhatNobodyApprovedCannotBeConfirmed) {
    EXPECT_EQ(HeardOfBuying(kNoAds, ShopAnswer::Defer), "deferred ");
    const LogWatch log;
    shop->Confirm(kNoAds);
    EXPECT_TRUE(log.Contains("The shop has no open purchase of plonko_removeads"));
    EXPECT_TRUE(shop->Purchases().owned.empty());
    // The confirmation that failed has changed nothing: the deferred purchase is still open and
    // stands in the way of a new one.
    EXPECT_EQ(HeardOfBuying(kNoAds), "ExistingPurchasePending ");
}

TEST_F(ShopTest, WhatCannotBeWrittenDownIsNotSold) {
    {
        const LogWatch log;
        // The full disk ends with this block. The purchase after it succeeds because the failed
        // one left neither an open nor a paid record.
        const FullDisk disk;
        EXPECT_EQ(HeardOfBuying(kPack), "PurchasingUnavailable ");
    }
    EXPECT_TRUE(shop->Purchases().open.empty() && shop->Purchases().paid.empty());
    EXPECT_EQ(HeardOfBuying(kPack), "bought small_diamond_pack ");
}

TEST_F(ShopTest, ThePlayerAnswersOnTheSheetByMouseOrKey) {
    // Gives the sheet 5 + 20 frames on the screen before the answer. A failed ASSERT_TRUE leaves
    // just this lambda, not the test.
    const auto ask = [this] {
        EXPECT_EQ(HeardOfBuying(kPack, ShopAnswer::Ask), "");
        ASSERT_TRUE(PurchaseSheet::IsShown());
        RunFrames(20);
    };
    bool didGameSeeKey = false;
    const auto press = [&](Key key) {
        Input::PressKey(key);
        RunFrames(1);
        // Asked after the frame, when the sheet has had its turn with the key. One sighting sets
        // the flag for the rest of the test.
        didGameSeeKey |= Input::DidKeyGoDown(key);
    };

    ask();
    EXPECT_EQ(Scene::Find("price")->Get<Label>()->text, "4.99 USD");
    press(Key::Escape);
    EXPECT_EQ(Heard(), "UserCancelled ");
    ask();
    TapOn(*Scene::Find("CancelButton"));
    EXPECT_EQ(Heard(), "UserCancelled ");
    ask();
    TapOn(*Scene::Find("BuyButton"));
    EXPECT_EQ(Heard(), "bought small_diamond_pack ");
    shop->Confirm(kPack);
    ask();
    press(Key::Enter);
    EXPECT_EQ(Heard(), "bought small_diamond_pack ");
    EXPECT_FALSE(PurchaseSheet::IsShown());
    shop->Confirm(kPack);
    ask();
    // The last Enter lies 1 + 5 + 5 + 20 = 31 frames back, which is too close: it is taken for
    // pressing on and buys nothing.
    press(Key::Enter);
    EXPECT_EQ(Heard(), "") << "whoever presses on has not seen the sheet";
    press(Key::Escape);
    EXPECT_FALSE(didGameSeeKey);
}
