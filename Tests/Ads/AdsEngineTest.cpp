#include <gtest/gtest.h>

#include "Ads/Engine/Credit.h"
#include "Ads/Engine/NativeAd.h"
#include "Ads/Engine/NativeBridge.h"
#include "Ads/Engine/QADEManager.h"
#include "Ads/HouseSdk/HouseSdk.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Loop/Loop.h"

using namespace Tarvo::Ads::Engine;
using Tarvo::Ads::House::HouseSdk;

namespace {

struct AdsEngineTest : testing::Test {
    AdsEngineTest() {
        ::Engine::Loop::Reset();
        NativeBridge::Load(sdk);
        NativeBridge::OnCall.Subscribe(nullptr, [this](const std::string& call) { calls.push_back(call); }).Keep();
        manager.OnAdMoment
            .Subscribe(nullptr,
                       [this](const NativeAd& ad, AdMoment moment, const AdEventArgs& args) {
                           told += ::Engine::EnumName(ad.Type()) + " " + ::Engine::EnumName(moment) + " " + args.stage +
                                   "," + args.surfaceName + "," + (args.didReceiveCredit ? "credit" : "") + "," +
                                   args.impressionId + "\n";
                       })
            .Keep();
    }
    ~AdsEngineTest() override { NativeBridge::OnCall.Clear(); }

    void Send(const std::string& method, const std::string& text) {
        NativeBridge::SendMessage(method, text);
        ::Engine::Loop::RunFrame(false);
    }
    std::string Told() { return std::exchange(told, {}); }

    std::shared_ptr<HouseSdk> sdk = std::make_shared<HouseSdk>(Tarvo::Ads::House::Behaviour());
    std::vector<std::string> calls;
    std::string told;
    QADEManager manager;
};

}  // namespace

TEST_F(AdsEngineTest, StartsTheSdkWithAllThatItHasToKnow) {
    manager.Start({.clientId = 3, .appId = "4170263", .appVersion = "1.0", .productName = "Plonko", .playerId = "q1"});
    EXPECT_EQ(calls, (std::vector<std::string>{
                         "setPlayerId(q1)", "addAttribute(name, Plonko)", "addAttribute(version, 1.0)",
                         "setDevelopmentModeEnabled(False)", "setContinueLoadingEnabled(False)",
                         "setNetworksTestModeEnabled(False)", "setEnvironment(production)", "setDefaultMediator(gam)",
                         "addCustomTargetingParameterToUserContext(#1, client.engineVersion, 11.2.1)",
                         "start(#4, 4170263, 3, #3, 1.0)"}));
    EXPECT_FALSE(manager.IsInitialized());
    ::Engine::Loop::RunFrame(false);
    EXPECT_TRUE(manager.IsInitialized());
}

TEST_F(AdsEngineTest, RefusesAStartThatLacksSomething) {
    std::string message;
    manager.OnSDKInitialized.Subscribe(nullptr, [&](const std::string& text) { message = text; }).Keep();
    manager.Start({});
    EXPECT_EQ(message, "Empty appID Empty appVersion and inot valid clientId: 0");
    EXPECT_TRUE(calls.empty());
}

TEST_F(AdsEngineTest, MessagesFindTheirAd) {
    manager.Precache(AdType::RewardedAd, "RWD");
    manager.Precache(AdType::InterstitialAd, "I12");
    EXPECT_EQ(calls.back(), "precacheInterstitialAd(#2)");
    struct {
        const char *method, *text, *expected;
    } const cases[] = {
        {"OnRewardedAdLoaded", "1:i7", "RewardedAd Loaded ,,,i7\n"},
        {"OnRewardedAdDismissed", "1:1:CastSpell:i7", "RewardedAd Dismissed ,CastSpell,credit,i7\n"},
        {"OnRewardedAdDismissed", "1:yes::i7:more", "RewardedAd Dismissed ,,,i7\n"},
        {"OnRewardedAdFailedMemoryThreshold", "1:load:CastSpell",
         "RewardedAd FailedMemoryThreshold load,CastSpell,,\n"},
        {"OnInterstitialAdDismissed", "2:End", "InterstitialAd Dismissed ,End,,\n"},
        // Too short, of another type, unknown, or no number
        {"OnRewardedAdDismissed", "1:1:CastSpell", ""},
        {"OnRewardedAdLoaded", "2:i7", ""},
        {"OnRewardedAdLoaded", "4294967297:i7", ""},
        {"OnRewardedAdLoaded", "", ""},
        {"OnSomethingNew", "1:1", ""},
    };
    ::Engine::Loop::RunFrame(false);
    ::Engine::Loop::RunFrame(false);
    Told();
    for (const auto& each : cases) {
        Send(each.method, each.text);
        EXPECT_EQ(Told(), each.expected) << each.method << " " << each.text;
    }

    // An ad may be destroyed while it tells of its end. What comes later finds nobody.
    manager.OnAdMoment.Subscribe(nullptr, [&](const NativeAd& ad, auto...) { manager.Destroy(ad.Type(), "RWD"); })
        .Keep();
    Send("OnRewardedAdDismissed", "1:1:CastSpell:i7");
    EXPECT_EQ(calls.back(), "destroyRewardedAd(#1)");
    EXPECT_FALSE(manager.Exists(AdType::RewardedAd, "RWD"));
    Told();
    Send("OnRewardedAdDismissed", "1:1:CastSpell:i7");
    EXPECT_EQ(Told(), "");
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
        return outcome + (calls.size() == 2 ? ", confirmed" : "");
    };
    EXPECT_EQ(claim("OnValidationSuccess", R"({"impressionId":"i1","reward":{"type":"gold"}})"),
              "CastSpell gold, confirmed");
    EXPECT_EQ(claim("OnValidationSuccess", R"({"impressionId":"i1"})"), "CastSpell Validation Error");
    EXPECT_EQ(claim("OnValidationFailure", R"({"impressionId":"i1","errorCode":"40962"})"),
              "CastSpell Validation Error, confirmed");
    EXPECT_EQ(claim("OnValidationFailure", R"({"impressionId":"i1","errorCode":"500"})"), "CastSpell Validation Error");
    Send("OnCreditAvailable", "{");
}
