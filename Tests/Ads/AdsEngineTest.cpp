/*
 * Tests the ads engine with HouseSdk loaded into NativeBridge as its SDK. The fixture records the
 * calls that go out in calls and the ad moments that come back in told; tests feed in messages
 * with Send and compare the records as exact text. Tests run the loop's frames themselves, so work
 * that is put off happens at a known point. Loop and bridge are shared by the process, so each
 * fixture resets the loop and loads a new SDK.
 */
#include <gtest/gtest.h>

#include "Ads/Engine/BannerRectangle.h"
#include "Ads/Engine/Credit.h"
#include "Ads/Engine/CustomContent.h"
#include "Ads/Engine/NativeAd.h"
#include "Ads/Engine/NativeBridge.h"
#include "Ads/Engine/QADEManager.h"
#include "Ads/HouseSdk/HouseSdk.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Error.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/Platform/Product.h"

using namespace Tarvo::Ads;
using Tarvo::Ads::House::HouseSdk;

namespace {

std::shared_ptr<HouseSdk> LoadSdk() {
    Engine::Loop::Reset();
    const auto sdk = std::make_shared<HouseSdk>(Tarvo::Ads::House::Behaviour());
    NativeBridge::Load(sdk);
    return sdk;
}

struct AdsEngineTest : testing::Test {
    AdsEngineTest() {
        // Subscribed after the members are built, so calls made by the manager's constructor are
        // not recorded.
        NativeBridge::OnCall.Subscribe(nullptr, [this](const std::string& call) { calls.push_back(call); }).Keep();
        manager.OnAdMoment
            .Subscribe(nullptr,
                       [this](const NativeAd& ad, AdMoment moment, const AdEventArgs& args) {
                           // One line for each moment: type and moment, then stage, surface,
                           // credit and impression between commas. An ad that loads with only an
                           // impression gives "RewardedAd Loaded ,,,i7".
                           told += Engine::EnumName(ad.Type()) + " " + Engine::EnumName(moment) + " " + args.stage +
                                   "," + args.surfaceName + "," + (args.didReceiveCredit ? "credit" : "") + "," +
                                   args.impressionId + "\n";
                       })
            .Keep();
    }
    // OnCall is static and its callback refers to this fixture, so it must be emptied before the
    // fixture is gone.
    ~AdsEngineTest() override { NativeBridge::OnCall.Clear(); }

    void Send(const std::string& method, const std::string& text) {
        NativeBridge::SendMessage(method, text);
        Engine::Loop::RunFrame(false);
    }
    // With a message that ends in front of it.
    std::string Told(const std::string& method, const std::string& text) {
        told.clear();
        Send(method, text);
        return told;
    }
    // Empties the record, so the next check sees only the calls made since this one.
    std::vector<std::string> Calls() { return std::exchange(calls, {}); }

    // Members are built in this order, so the SDK is loaded before the manager is made, and the
    // records outlive the manager.
    const std::shared_ptr<HouseSdk> sdk = LoadSdk();
    std::vector<std::string> calls;
    std::string told;
    QADEManager manager;
};

}  // namespace

TEST_F(AdsEngineTest, StartsTheSdkWithAllThatItHasToKnow) {
    using Call = std::vector<std::string>;
    manager.SetOption(QADEManager::ClientOption::ContinueLoadingI12Enabled, true);
    EXPECT_EQ(Calls(), Call{"setContinueLoadingEnabled(True)"});
    manager.Pause();
    EXPECT_EQ(Calls(), Call{}) << "nothing runs yet";
    manager.Start({.clientId = 3, .appId = "4170263", .appVersion = "1.1", .productName = "Plonko", .playerId = "q1"});
    const std::string engine = Engine::Product::Instance().version;
    EXPECT_EQ(Calls(), (Call{"setPlayerId(q1)", "addAttribute(name, Plonko)", "addAttribute(version, 1.1)",
                             "addAttribute(engine_version, " + engine + ")", "setDevelopmentModeEnabled(False)",
                             "setContinueLoadingEnabled(True)", "setNetworksTestModeEnabled(False)",
                             "setStandInAdLoadEnabled(False)", "setEnvironment(production)", "setDefaultMediator(gam)",
                             "addCustomTargetingParameterToUserContext(#1, client.engineVersion, 11.2.1)",
                             "getSharedInstance(4170263)", "start(#4, null, 4170263, 3, #2, " + engine + ", 1.1)",
                             "version()"}));
    // Initialization is reported in the next frame, not within Start.
    EXPECT_FALSE(manager.IsInitialized());
    Engine::Loop::RunFrame(false);
    EXPECT_TRUE(manager.IsInitialized());
    manager.Pause();
    EXPECT_TRUE(AdsRunner::Paused());
    // There can be one manager at a time: a second one throws, and the first stays the instance.
    EXPECT_THROW(QADEManager(), Engine::InvalidOperation);
    EXPECT_EQ(QADEManager::Instance(), &manager);
}

TEST_F(AdsEngineTest, ExperimentsKnowWhatTheyAreTold) {
    OMXContext& experiments = manager.Experiments();
    experiments.AddAttribute("level", "7");
    EXPECT_TRUE(experiments.KeyExists("level"));
    experiments.RemoveAttribute("level");
    EXPECT_FALSE(experiments.KeyExists("level"));
}

TEST_F(AdsEngineTest, TokensAreNotWrittenDown) {
    manager.User().SetFacebookInfo("f1", "secret");
    manager.User().SetUserAuthInfo("s1", "q1", "secret");
    manager.User().SetFacebookInfo("", "");
    // The Facebook ID is readable, but tokens and all three parts of the login appear as dots. An
    // empty ID is passed as null, while an empty token looks like a filled one.
    EXPECT_EQ(Calls(),
              (std::vector<std::string>{"setFacebookId(f1)", "setFacebookToken(...)", "setUserAuthInfo(..., ..., ...)",
                                        "setFacebookId(null)", "setFacebookToken(...)"}));
}

TEST_F(AdsEngineTest, RefusesAStartThatLacksSomething) {
    std::string message;
    manager.OnSDKInitialized.Subscribe(nullptr, [&](auto, const std::string& text) { message = text; }).Keep();
    manager.Start({});
    EXPECT_EQ(message, "Empty appID Empty appVersion and inot valid clientId: 0");
    EXPECT_TRUE(calls.empty());
}

TEST_F(AdsEngineTest, MessagesFindTheirAd) {
    // Their numbers are 3 to 6.
    manager.Precache(AdType::RewardedAd, "RWD");
    manager.Precache(AdType::InterstitialAd, "I12");
    manager.Create(AdType::PrestitialAd, "PRE");
    manager.Create(AdType::DynamicAdPlacement, "DAP", "Village");
    EXPECT_EQ(calls.back(), "createDAPView(DAP, Village, -1, -1)");
    manager.Create(AdType::BannerAd, "BAN", "", {.width = 320});
    EXPECT_EQ(calls.back(), "createBannerView(BAN, 320, -1)");
    // Texts are split at colons and begin with the ad's number. "3:1:CastSpell:i7" is ad 3, credit
    // earned, surface CastSpell, impression i7; "yes" in place of "1" earns no credit, and a field
    // too many is ignored. Placement messages name the surface before the stage or the credit.
    // 4294967299 is 2^32 + 3 and would reach ad 3 if it were cut to 32 bits.
    struct {
        const char *method, *text, *expected;
    } const cases[] = {
        {"OnRewardedAdLoaded", "3:i7", "RewardedAd Loaded ,,,i7\n"},
        {"OnRewardedAdDismissed", "3:1:CastSpell:i7", "RewardedAd Dismissed ,CastSpell,credit,i7\n"},
        {"OnRewardedAdDismissed", "3:yes::i7:more", "RewardedAd Dismissed ,,,i7\n"},
        {"OnRewardedAdFailedMemoryThreshold", "3:load:CastSpell",
         "RewardedAd FailedMemoryThreshold load,CastSpell,,\n"},
        {"OnInterstitialAdDismissed", "4:End", "InterstitialAd Dismissed ,End,,\n"},
        {"OnPrestitialAdFailedMemoryThreshold", "5:load", "PrestitialAd FailedMemoryThreshold load,,,\n"},
        {"OnDAPFailedMemoryThreshold", "6:Village:load", "DynamicAdPlacement FailedMemoryThreshold load,Village,,\n"},
        {"OnFullScreenAdDismissed", "6:Village:1", "DynamicAdPlacement Dismissed ,Village,credit,\n"},
        // Too short, of another type, unknown, or no number
        {"OnRewardedAdDismissed", "3:1:CastSpell", ""},
        {"OnRewardedAdLoaded", "4:i7", ""},
        {"OnRewardedAdLoaded", "4294967299:i7", ""},
        {"OnRewardedAdLoaded", "", ""},
        {"OnSomethingNew", "3:1", ""},
    };
    // Lets the moments that loading sets off pass, so they do not mix with those the messages
    // cause.
    Engine::Loop::RunFrame(false);
    Engine::Loop::RunFrame(false);
    for (const auto& each : cases) {
        EXPECT_EQ(Told(each.method, each.text), each.expected) << each.method << " " << each.text;
    }

    // An ad may be destroyed while it tells of its end. What comes later finds nobody.
    manager.OnAdMoment.Subscribe(nullptr, [&](const NativeAd& ad, auto...) { manager.Destroy(ad.Type(), "RWD"); })
        .Keep();
    Send("OnRewardedAdDismissed", "3:1:CastSpell:i7");
    EXPECT_EQ(calls.back(), "destroyRewardedAd(#3)");
    EXPECT_FALSE(manager.Exists(AdType::RewardedAd, "RWD"));
    // The fixture's own listener is still subscribed, so the empty text shows that no moment was
    // raised at all.
    EXPECT_EQ(Told("OnRewardedAdDismissed", "3:1:CastSpell:i7"), "");
}

// Whatever the SDK tells about itself reaches its listeners whole, or not at all.
TEST_F(AdsEngineTest, TheSdkTellsAboutItself) {
    using Sdk = AdsRunner::SDK;
    const auto hear = [this](const std::string& what) {
        return [=, this](Sdk sdk, const std::string& text) { told += what + Engine::EnumName(sdk) + " " + text; };
    };
    AdsRunner::SessionStartFailure.Subscribe(manager, hear("failed: ")).Keep();
    manager.OnSDKInitialized.Subscribe(manager, hear("ready: ")).Keep();
    AdsRunner::MakeTrackCall.Subscribe(manager, [this](const TrackContext& context) { told += context.ToText(); })
        .Keep();
    // The split is at the first colon only, so the text keeps its own colons. The SDK's name must
    // match in case, and a message without a colon is dropped.
    EXPECT_EQ(Told("OnMediatorSdkInitializationFinished", "gam:a:b"), "ready: gam a:b");
    EXPECT_EQ(Told("OnMediatorSdkInitializationFinished", "Gam:"), "ready: unknown ");
    EXPECT_EQ(Told("OnMediatorSdkInitializationFinished", "gam"), "");
    EXPECT_EQ(Told("OnSessionStartFailure", "helium:no"), "failed: helium no");
    // Eight fields are needed. The last takes the rest, so "m:1" stays whole, and an empty field,
    // here the class, is allowed.
    EXPECT_EQ(Told("OnMakeTrackCall", "c:k:p::f:g:v:m:1"),
              "counter:c kingdom:k phylum:p class: family:f genus:g value:v milestone:m:1");
    EXPECT_EQ(Told("OnMakeTrackCall", "c:k:p:c:f:g:v"), "");
}

TEST_F(AdsEngineTest, WhatTheLastImpressionsBroughtIsKept) {
    const auto report = [this](const std::string& id, const std::string& slotType) {
        Send("OnDidTrackImpressionData", R"({"impressionDetails":"{\"impressionId\":\")" + id +
                                             R"(\",\"slotType\":\")" + slotType +
                                             R"(\"}","revenueDetails":"{\"revenue\":0.5,\"currencyType\":\"USD\"}"})");
    };
    report("i1", "BANNER");
    report("i2", "interstitial");
    report("i3", "");
    Send("OnDidTrackImpressionData", R"({"impressionDetails":"{}")");
    Send("OnDidTrackImpressionData", "12abc");
    const auto& store = Engine::PreferenceStore::Instance();
    // i1 lands under banners and i2 under full screen ads; i3, which has no slot type, and the two
    // broken messages leave no trace. The revenue is stored as the text it came in, under the
    // impression's ID.
    EXPECT_EQ(store.GetString("bannerRevenueData"), R"({"i1":"{\"revenue\":0.5,\"currencyType\":\"USD\"}"})");
    EXPECT_EQ(store.GetString("fullScreenRevenueData"), R"({"i2":"{\"revenue\":0.5,\"currencyType\":\"USD\"}"})");
}

TEST_F(AdsEngineTest, CustomContentComesAsData) {
    std::vector<std::shared_ptr<CustomContent>> contents;
    const auto hear = [&](const CustomContentNews& news) {
        contents = news.contents;
        told += Engine::EnumName(news.moment) + " " + news.adSlotName + "," + news.lineItemId + "," + news.urlString +
                "," + news.errorMessage;
        for (const auto& content : contents) told += " " + content->lineItemId + "=" + content->JSONPayloadString;
    };
    // The callback refers to locals of this test, so the subscription is held in a local too,
    // declared after them.
    const auto listening = CustomContentNews::OnNews.Subscribe(nullptr, hear);
    manager.Precache(AdType::CustomContent, "CC");  // number 3
    EXPECT_EQ(calls.back(), "loadCustomContent(#3, CC)");
    Engine::Loop::RunFrame(false);
    EXPECT_EQ(std::exchange(told, {}), "FailedToLoad CC,,,no fill");

    // Fields are split at "|", and each content at ":" into line item, slot and a Base64 payload,
    // where "e30=" gives "{}". A payload that cannot be decoded drops the whole message. A click
    // with too few fields is still told, but with its fields empty.
    const struct {
        const char *method, *text, *expected;
    } cases[] = {
        {"OnCustomContentLoaded", "3|CC", "Loaded CC,,,"},
        {"OnCustomContentLoaded", "3|CC|L1:CC:e30=|L2:CC:W10=", "Loaded CC,,, L1={} L2=[]"},
        {"OnCustomContentLoaded", "3|CC|L1:CC:!", ""},
        {"OnCustomContentLoaded", "3", ""},
        {"OnCustomContentLoaded", "4|CC", ""},
        {"OnHandledClick", "3|CC|L1|http://a", "HandledClick CC,L1,http://a,"},
        {"OnHandledClick", "3|CC|L1", "HandledClick ,,,"},
        {"OnFailedHandleClick", "3|CC|L1|http://a|lost", "FailedHandleClick CC,L1,http://a,lost"},
    };
    for (const auto& each : cases) EXPECT_EQ(Told(each.method, each.text), each.expected) << each.text;

    Send("OnCustomContentLoaded", "3|CC|L1:CC:e30=");
    contents[0]->TrackClicked("http://a");
    EXPECT_EQ(calls.back(), "trackClickedCustomContent(L1, http://a)");
    // The test holds the last reference, so clearing the list destroys the content, which tells
    // the SDK.
    contents.clear();
    EXPECT_EQ(calls.back(), "destroyCustomContent(L1)");
}

TEST_F(AdsEngineTest, BannersKeepAwayFromTheEdges) {
    Engine::Device& device = Engine::Device::Instance();
    device.screenHeight = 2340;
    // At 420 dots per inch the banner is 150 pixels high, so its top lies at 2340 - 150 = 2190.
    // The safe area is counted from the bottom of the screen: it leaves 2340 - 50 - 2210 = 80
    // above it, and the lower banner moves up to 2340 - 50 - 150 = 2140.
    const struct {
        float dotsPerInch;
        std::optional<Engine::Rect> safeArea;
        int top, bottom, width;
    } cases[] = {
        {420, {}, 0, 2190, 960},
        {420, Engine::Rect{0, 50, 1080, 2210}, 80, 2140, 960},
        {0, {}, 0, 2273, 546},  // as if it were large, but with few pixels to the point
    };
    for (const auto& each : cases) {
        device.dotsPerInch = each.dotsPerInch;
        device.safeArea = each.safeArea;
        EXPECT_EQ(BannerRectangle::At(BannerPosition::TopCenter).y, each.top);
        EXPECT_EQ(BannerRectangle::At(BannerPosition::BottomCenter).y, each.bottom);
        EXPECT_EQ(BannerRectangle::At(BannerPosition::Centered).width, each.width);
        // With false the safe area is ignored, so the top stays 0 even where it would be 80.
        EXPECT_EQ(BannerRectangle::At(BannerPosition::TopCenter, false).y, 0);
    }
}

TEST_F(AdsEngineTest, AClaimIsConfirmedWhenItIsSettled) {
    std::string outcome;
    manager.OnCreditValidated
        .Subscribe(nullptr,
                   [&](const CreditEventArgs& args) {
                       outcome += args.surfaceName + " " + args.reward.type + args.errorMessage;
                   })
        .Keep();
    const auto claim = [&](const char* method, const char* answer) {
        outcome.clear();
        calls.clear();
        Send("OnCreditAvailable", R"({"impressionId":"i1","surfaceName":"CastSpell"})");
        EXPECT_EQ(calls, std::vector<std::string>{"validateCredit(i1)"});
        Send(method, answer);
        Send(method, answer);  // a second answer changes nothing
        // One validation and one confirmation make two calls. Confirming the second answer too
        // would make three and lose the word, and a second outcome would double the text.
        return outcome + (calls.size() == 2 ? ", confirmed" : "");
    };
    EXPECT_EQ(claim("OnValidationSuccess", R"({"impressionId":"i1","reward":{"type":"gold"}})"),
              "CastSpell gold, confirmed");
    EXPECT_EQ(claim("OnValidationSuccess", R"({"impressionId":"i1"})"), "CastSpell Validation Error");
    // A failure with code 40962 is confirmed to the SDK all the same; one with 500 is not.
    EXPECT_EQ(claim("OnValidationFailure", R"({"impressionId":"i1","errorCode":"40962"})"),
              "CastSpell Validation Error, confirmed");
    EXPECT_EQ(claim("OnValidationFailure", R"({"impressionId":"i1","errorCode":"500"})"), "CastSpell Validation Error");
    Send("OnCreditAvailable", "{");
}
