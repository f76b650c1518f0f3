/*
 * Drives the advertising service with an SDK whose calls are written down, a player id that is
 * known or not, and a consent that is answered when the test says so. Boot fills the context and
 * loads the services, and with a known player the SDK then waits for the consent. Ready gives it,
 * runs a frame and empties `calls`, so that a test sees what its own steps cause. Results are read
 * from `calls`, from callbacks or from the analytics events, some of them after a few more frames.
 */
#include "Framework/Services/Advertising/AdvertisingService.h"

#include <gtest/gtest.h>

#include "Ads/Engine/Credit.h"
#include "Ads/HouseSdk/HouseSdk.h"
#include "Engine/Graphics/Pixels.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Network/LocalServers.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Advertising/AdTestContextInitializer.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/NobodyAsks.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TestServices.h"

using namespace ZazaVediv::Framework;
using Tarvo::Ads::NativeBridge;

namespace {

// Answers within the call itself, so the service has the id, or the error when `qid` is empty,
// before Boot returns.
struct Player : AbstractService, IQidService {
    std::string qid = "q1";  // empty when nobody knows it
    void Get(Engine::Callback<void(const std::string&)> success, Engine::Callback<void()> error) override {
        qid.empty() ? error() : success(qid);
    }
};

// Answers when the test says so.
struct Consent : NobodyAsks {
    std::string told;
    // Kept instead of called, so a test may answer late, twice or not at all. While it is empty,
    // nobody has asked.
    Engine::Callback<void(bool)> answer;
    void SetQidAndSyncConsentIfNecessary(const std::string& qid, Engine::Callback<void(bool)> onComplete) override {
        told = qid;
        answer = std::move(onComplete);
    }
};

// An SDK whose ads have a picture.
struct Sdk : Tarvo::Ads::House::HouseSdk {
    Sdk() : HouseSdk({.fillsInterstitials = true}) {}
    Tarvo::Ads::NativeValue CallStatic(std::string_view method, const Tarvo::Ads::NativeArguments& arguments) override {
        if (method == "getOfferImageURL") return "http://pictures.test/" + picture;
        return HouseSdk::CallStatic(method, arguments);
    }
    std::string picture;
};

struct AdvertisingServiceTest : testing::Test {
    void Boot(bool isAdhoc = false) {
        // The SDK is loaded and the context filled before the service is made and loaded, so that
        // both are there when it starts.
        NativeBridge::Load(sdk);
        NativeBridge::OnCall.Subscribe(nullptr, [this](const std::string& call) { calls += call + "\n"; }).Keep();
        // Interstitials get the slots A and B. The second A, meant for rewarded ads, is dropped,
        // so that type ends up without a slot.
        ContextBuilder::Create()
            .BeginContext("AdsContext")
            .PutData("QADEAppId", "4170263")
            .PutData("admobappidentifier", "a")
            .PutData("applovinsdkkey", "b")
            .PutData("adSlots", std::vector<AdSlotStore>{{{"A"}, AdType::InterstitialAd},
                                                         {{"B"}, AdType::InterstitialAd},
                                                         {{"A"}, AdType::RewardedAd}});  // a name counts once
        service = std::make_shared<AdvertisingService>(isAdhoc);
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IAnalyticsService>(analytics)
                                                    .Add<IQidService>(player)
                                                    .Add<IComplianceService>(consent)
                                                    .Add<IAdvertisingService>(service));
    }
    void Ready() {
        consent->answer(true);
        Engine::Loop::RunFrame(false);
        calls.clear();
    }
    // The handler writes into this fixture and must not outlive it.
    ~AdvertisingServiceTest() override { NativeBridge::OnCall.Clear(); }

    std::shared_ptr<Sdk> sdk = std::make_shared<Sdk>();
    std::shared_ptr<AnalyticsLog> analytics = std::make_shared<AnalyticsLog>();
    std::shared_ptr<Player> player = std::make_shared<Player>();
    std::shared_ptr<Consent> consent = std::make_shared<Consent>();
    std::shared_ptr<AdvertisingService> service;
    std::string calls;
};

}  // namespace

PROCESS_EACH(AdvertisingServiceTest);

TEST_F(AdvertisingServiceTest, TheSdkStartsWhenThePlayersConsentIsTold) {
    Boot();
    EXPECT_EQ(consent->told, "q1");
    EXPECT_EQ(calls.find("start("), calls.npos);
    consent->answer(false);  // the server is out of reach, but knew him before
    EXPECT_NE(calls.find("setPlayerId(q1)"), calls.npos);
    EXPECT_NE(calls.find("start("), calls.npos);
    Engine::Loop::RunFrame(false);
    EXPECT_TRUE(service->IsInitialized());
    service->CreateGuardInitializationZone(nullptr);  // nobody needs to listen
}

TEST_F(AdvertisingServiceTest, AnUnknownPlayerHasNoConsentToTell) {
    player->qid.clear();
    Boot();
    // Without an id the consent is not asked for at all, and the SDK starts within Boot instead of
    // waiting for an answer.
    EXPECT_FALSE(consent->answer);
    EXPECT_EQ(calls.find("setPlayerId"), calls.npos);
    EXPECT_NE(calls.find("start("), calls.npos);
}

TEST_F(AdvertisingServiceTest, TheAdOfTheOldSlotGoesBeforeTheNextIsUsed) {
    Boot();
    Ready();
    AdTypeApi& ads = service->InterstitialAd();
    ads.Precache();
    EXPECT_EQ(calls, "createInterstitialAd(A)\nprecacheInterstitialAd(#5)\n");
    // These two return false: A is already the current slot, and no slot belongs to the group
    // Helium.
    EXPECT_FALSE(ads.NextAdSlot(AdSlotPickBehavior::AlwaysFirst));
    EXPECT_FALSE(ads.NextAdSlot({}, "Helium"));
    // Moves on to B but leaves ad #5 alone; the next Precache destroys it and creates #6.
    EXPECT_TRUE(ads.NextAdSlot());
    EXPECT_FALSE(ads.SetActiveAdSlot("B")) << "it is in use";
    EXPECT_FALSE(ads.SetActiveAdSlot("C"));
    calls.clear();
    ads.Precache();
    EXPECT_EQ(calls, "destroyInterstitialAd(#5)\ncreateInterstitialAd(B)\nprecacheInterstitialAd(#6)\n");
    // From B the order wraps round to A, and SetActiveAdSlot goes back to B. Ad #6 fits its slot
    // again, so it must stay.
    EXPECT_TRUE(ads.NextAdSlot());
    EXPECT_TRUE(ads.SetActiveAdSlot("B"));
    calls.clear();
    ads.Precache();
    EXPECT_EQ(calls.find("destroy"), calls.npos) << "it is in use again: " << calls;
    EXPECT_FALSE(service->RewardedAd().IsAvailable()) << "it has no slot";
}

TEST_F(AdvertisingServiceTest, OnceTheServiceHasEndedNothingHappens) {
    Boot();
    service->Destroy();
    consent->answer(true);  // too late
    service->Start();
    Ready();
    // The reference is used again after Destroy, so the object behind it has to outlast the end of
    // the service.
    AdTypeApi& ads = service->InterstitialAd();
    ads.Precache();
    // Leaves an ad due to be replaced, so a Precache that still acted after the end would have
    // something to destroy and to create.
    EXPECT_TRUE(ads.NextAdSlot());
    service->Destroy();
    calls.clear();
    ads.Precache();
    ads.Show();
    EXPECT_EQ(calls, "");
}

TEST_F(AdvertisingServiceTest, AClaimMayBeCheckedLongerThanTheServiceRuns) {
    Boot();
    Ready();
    Tarvo::Ads::Credit::OnCreditAvailable(R"({"impressionId":"i1"})");
    EXPECT_EQ(calls, "validateCredit(i1)\n");
    service->Destroy();
    service->Start();
    // The claim was made before the restart, and both answers come after it. Nothing is compared
    // here: the test passes if the late answers can be taken without a crash.
    Tarvo::Ads::Credit::OnValidationSuccess(R"({"impressionId":"i1"})");
    Tarvo::Ads::Credit::OnValidationFailure(R"({"impressionId":"i1"})");
}

TEST_F(AdvertisingServiceTest, TestersMayUseTheSlotsForTestsAndComeBack) {
    ContextBuilder::Create()
        .BeginContext("AdsContext")
        .PutData("testAdSlots", std::vector<AdSlotStore>{{{"own"}, AdType::InterstitialAd}});
    // Runs before Boot, so that the full list is in place when the service is loaded.
    AdTestContextInitializer().Initialize();
    Boot(true);
    EXPECT_EQ(Context::GetInstance().Read<std::vector<AdSlotStore>>("AdsContext", "testAdSlots")->size(), 67u);
    Ready();
    AdTypeApi& ads = service->InterstitialAd();
    ads.Precache();
    EXPECT_TRUE(ads.SetActiveAdSlot("MOB_KPT_I12_GAM_ADX"));
    calls.clear();
    ads.Precache();
    // The ad of slot A is destroyed first, then the test slot gets its own. The calls that follow
    // the creation are not compared.
    EXPECT_TRUE(calls.starts_with("destroyInterstitialAd(#5)\ncreateInterstitialAd(MOB_KPT_I12_GAM_ADX)")) << calls;
    EXPECT_TRUE(ads.SetActiveAdSlot("A")) << "although it was the last one of the game's own";
}

TEST_F(AdvertisingServiceTest, WhoeverAskedForAnAdHearsOnceWhatBecameOfIt) {
    using Showing = Tarvo::Ads::House::Behaviour::Showing;
    Boot();
    Ready();
    AdTypeApi& ads = service->InterstitialAd();
    std::string outcome;
    const auto hear = [&](bool success, const AdEventArgs* told) {
        // Adds instead of setting, so a listener called twice would show up as a doubled text.
        outcome += success ? "seen" : told ? told->errorMessage : "none";
    };
    const auto show = [&](Showing showing) {
        sdk->behaviour.showing = showing;
        ads.Precache();
        for (int frame = 0; frame < 3; ++frame) Engine::Loop::RunFrame(false);
        // Drops what came before, such as the "none" of the first attempt, so the result belongs
        // to this showing alone.
        outcome.clear();
        EXPECT_TRUE(ads.ShowIfAvailable("End", hear));
        for (int frame = 0; frame < 3; ++frame) Engine::Loop::RunFrame(false);
        return outcome;
    };
    // Nothing is loaded yet, so this returns false and tells the listener at once, before a frame
    // has run.
    EXPECT_FALSE(ads.ShowIfAvailableOrPrecache("End", hear));
    EXPECT_EQ(outcome, "none");
    EXPECT_EQ(show(Showing::Failure),
              "InterstitialAd failed to display due to an unknown reason. Please check the logs.");
    EXPECT_EQ(show(Showing::LowMemory),
              "InterstitialAd failed to display due to low memory at stage 'show'. Please check the logs.");
    // Set after both failures, so screen=End appears with the click and not with the failure
    // before it.
    service->Reports().SetExtraAnalyticParameters({{"screen", "End"}});
    service->Reports().TrackAdEvent("click", "BANNER", "GAM");
    EXPECT_EQ(analytics->events,
              (std::vector<std::string>{"ad_request type=failedToPlay ad_unit_id=INTERSTITIAL network_type=",
                                        "ad_request type=click ad_unit_id=BANNER network_type=GAM screen=End"}));
}

TEST_F(AdvertisingServiceTest, AnOfferMayHaveAPicture) {
    Engine::LocalServers::Add("http://pictures.test", [](const auto& request) {
        Engine::HttpReply reply{.status = 200};
        // A path that does not end in good gets a 200 with an empty body: the download works, and
        // the decoding fails.
        if (request.url.ends_with("good")) {
            const auto png = Engine::Pixels(3, 2).EncodePng();
            reply.body.assign(png.begin(), png.end());
        }
        return reply;
    });
    Boot();
    Ready();
    AdTypeApi& ads = service->InterstitialAd();
    ads.Precache();
    std::string outcome;
    const auto ask = [&](const char* picture) {
        sdk->picture = picture;
        outcome.clear();
        ads.GetOfferImage([&](const Engine::Sprite& sprite) { outcome = std::to_string(sprite.Size().x); },
                          [&](const std::string& error) { outcome = error; });
        RunFramesUntil([&] { return !outcome.empty(); });
        return outcome;
    };
    // The picture is 3 wide and 2 high. Its width comes back as a float, so both sides read
    // 3.000000.
    EXPECT_EQ(ask("good"), std::to_string(3.0f));
    EXPECT_EQ(ask("empty"), "Retrieve Image URL 'http://pictures.test/empty'. Error: 'it is no picture'");
}
