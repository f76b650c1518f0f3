/*
 * Drives the game's AdService against the HouseSdk, whose ads are cards in the scene that a test
 * can tap on. A request goes from AdService through the advertising service and the NativeBridge
 * to the SDK, and the answers come back while frames run, so most steps are followed by RunFrames.
 * The fixture records the bridge's calls and counts the rewards. Tests change sdk->behaviour
 * between steps to decide what is filled, how long a card lasts and how late messages come. The
 * last test mixes all this at random and compares rewards with finished views.
 */
#include "Game/Services/AdService.h"

#include <gtest/gtest.h>

#include "Ads/Engine/NativeBridge.h"
#include "Ads/HouseSdk/HouseSdk.h"
#include "Engine/Core/Application.h"
#include "Engine/Core/Clock.h"
#include "Engine/Core/DateTime.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Interlude.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Advertising/AdvertisingService.h"
#include "Game/DataBinding/Context.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Services/ContextInitializer.h"
#include "Tests/Support/NobodyAsks.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TestGame.h"
#include "Tests/Support/TestScreens.h"

using namespace ZazaVediv::Plonko;
using namespace ZazaVediv::Framework;
using Tarvo::Ads::NativeBridge;
using Tarvo::Ads::House::Behaviour;
using Tarvo::Ads::House::HouseSdk;

namespace {

// Answers within the call itself, so no test has to wait for the id or handle its failure.
struct KnownQid : AbstractService, IQidService {
    void Get(Engine::Callback<void(const std::string&)> success, Engine::Callback<void()>) override { success("q1"); }
};

struct AdServiceTest : testing::Test {
    // The SDK is loaded and the recorder subscribed before the services, so that nothing they call
    // on the bridge is missed. Half a second per card means that it still runs after 20 frames and
    // is over after 40.
    AdServiceTest() {
        RegisterTestScreens();
        ContextInitializer().Initialize();
        Behaviour behaviour;
        behaviour.cardSeconds = 0.5f;
        sdk = std::make_shared<HouseSdk>(behaviour);
        NativeBridge::Load(sdk);
        NativeBridge::OnCall.Subscribe(nullptr, [this](const std::string& call) { calls.push_back(call); }).Keep();
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IQidService>(std::make_shared<KnownQid>())
                                                    .Add<IComplianceService>(std::make_shared<NobodyAsks>())
                                                    .Add<IAdvertisingService>(std::make_shared<AdvertisingService>())
                                                    .Add<AdService>(std::make_shared<AdService>()));
    }
    // The event is static and outlives the fixture, while the recorder kept in it captures this.
    // It has to go before the fixture does.
    ~AdServiceTest() override { NativeBridge::OnCall.Clear(); }

    AdService& Ads() { return ServiceLocator::Instance().GetService<AdService>(); }
    // The SDK's answer arrives in a later frame; five are enough as long as framesLate is not
    // raised.
    void Load() {
        Ads().PrepareRewardedVideo();
        RunFrames(5);
    }
    void Watch() {
        Ads().ShowRewardedVideo([this] { ++rewards; }, RewardedSurfaces::CastSpell);
    }
    // Taps on a button of the card; false when it is not to be seen.
    static bool Tap(const char* button) {
        const Engine::SceneObject* object = Engine::Scene::Find(button);
        if (object) TapOn(*object);
        return object != nullptr;
    }
    // The calls of the SDK since the last look, that concern ads.
    std::string Calls() {
        // Looking empties the list, so a second look at once gives an empty text. Banner calls are
        // left out, and each call is followed by a space, which comparisons of the end must
        // include.
        std::string text;
        for (const std::string& call : std::exchange(calls, {})) {
            if (call.find("RewardedAd(") != std::string::npos || call.find("InterstitialAd(") != std::string::npos) {
                text += call + " ";
            }
        }
        return text;
    }

    TestGame game;
    std::shared_ptr<HouseSdk> sdk;
    std::vector<std::string> calls;
    int rewards = 0;
};

}  // namespace

PROCESS_EACH(AdServiceTest);

TEST_F(AdServiceTest, WhoWatchesToTheEndIsRewarded) {
    EXPECT_FALSE(Ads().CanShowRewardedVideo());
    Load();
    EXPECT_TRUE(Ads().CanShowRewardedVideo());
    EXPECT_EQ(game.ui.GetValue("rewarded.active"), ZazaVediv::DataBinding::Value(true));

    Watch();
    EXPECT_FALSE(Ads().CanShowRewardedVideo());
    Watch();                                                     // a second tap finds nothing
    NativeBridge::SendMessage("OnRewardedAdFailedToLoad", "5");  // the next one, which the SDK wants to have ready
    RunFrames(20);
    EXPECT_FALSE(Tap("collectButton"));
    EXPECT_EQ(rewards, 0);
    // From here on the list holds what happens around the end of the view, which the check of the
    // old ad's destruction relies on.
    calls.clear();
    int rewardsWritten = 0;
    // Takes down how many rewards had been given when files were last written. A reward given only
    // on the tap would still be 0 here when the button appears, and would be lost if the program
    // ended in between.
    const auto writing = Engine::Application::OnWriteFiles.Subscribe(nullptr, [&] { rewardsWritten = rewards; });
    while (!Engine::Scene::Find("collectButton")) RunFrames(1);
    EXPECT_EQ(rewardsWritten, 1) << "by the time that the card announces it";
    RunFrames(20);
    EXPECT_TRUE(Tap("collectButton"));
    RunFrames(5);
    EXPECT_EQ(rewards, 1);
    EXPECT_FALSE(Engine::Interlude::IsOn());
    EXPECT_TRUE(Ads().CanShowRewardedVideo());  // the next one
    EXPECT_TRUE(Calls().starts_with("destroyRewardedAd(#5")) << "the old ad goes first";
}

TEST_F(AdServiceTest, WhoLeavesEarlyIsWarnedAndGetsNothing) {
    sdk->behaviour.cardSeconds = 1;
    Load();
    Watch();
    RunFrames(5);
    EXPECT_TRUE(Tap("closeButton"));
    RunFrames(60);  // it waits for the answer
    EXPECT_FALSE(Engine::Scene::Find("collectButton"));
    // Staying takes the question away and the card goes on; closing must then ask again before the
    // player can leave.
    EXPECT_TRUE(Tap("stayButton"));
    EXPECT_TRUE(Tap("closeButton"));
    EXPECT_TRUE(Tap("leaveButton"));
    RunFrames(5);
    EXPECT_FALSE(Engine::Interlude::IsOn());
    EXPECT_EQ(rewards, 0);
}

// By the clock: also while the program is closed. One that was ahead locks nothing.
TEST_F(AdServiceTest, TheNextRewardTakesItsTime) {
    using Engine::DateTime;
    const DateTime noon({.year = 2024, .month = 5, .day = 1, .hour = 12}, DateTime::Kind::Utc);
    Engine::SetClock clock(noon.Ticks());
    // The clock is a local that the engine now points to, so it is handed back with Use(nullptr)
    // before the test returns.
    Engine::Clock::Use(&clock);
    sdk->behaviour.pauseMinutes = 15;
    Load();
    const auto watch = [&](int frames) {
        Watch();
        RunFrames(frames);
        // Serves both kinds of view. After 5 frames closing raises the question and leaving
        // answers it; after 40 the card is done, and a button that is not there is simply skipped
        // by Tap.
        for (const char* button : {"closeButton", "leaveButton"}) Tap(button);
        RunFrames(5);
    };
    watch(5);
    EXPECT_TRUE(Ads().CanShowRewardedVideo()) << "who left early got nothing";
    watch(40);
    EXPECT_EQ(rewards, 1);
    // The times count from noon, not from the case before: 14 and 16 minutes lie on either side of
    // the pause of 15.
    const struct {
        Engine::TimeSpan later;
        bool isReady;
    } cases[] = {{{}, false}, {Engine::TimeSpan::Minutes(14), false}, {Engine::TimeSpan::Minutes(16), true}};
    for (const auto& [later, isReady] : cases) {
        clock.SetUtcTicks((noon + later).Ticks());
        RunFrames(70);
        EXPECT_EQ(Ads().CanShowRewardedVideo(), isReady);
        EXPECT_EQ(game.ui.GetValue("rewarded.active"), ZazaVediv::DataBinding::Value(isReady));
    }
    Engine::Clock::Use(nullptr);
}

TEST_F(AdServiceTest, NothingIsPromisedThatCannotBeGiven) {
    sdk->behaviour.fillsRewarded = false;
    Load();
    EXPECT_FALSE(Ads().CanShowRewardedVideo());
    EXPECT_EQ(game.ui.GetValue("rewarded.active"), ZazaVediv::DataBinding::Value(false));
    // With this switch a reward can be offered although the SDK still has no ad to give.
    PlayerUtils::SetSkipRV(true);
    Load();
    EXPECT_TRUE(Ads().CanShowRewardedVideo());
    PlayerUtils::SetSkipRV(false);

    sdk->behaviour.fillsRewarded = true;
    Load();
    auto& service = ServiceLocator::Instance().GetService<IAdvertisingService>();
    service.Disable();
    EXPECT_FALSE(Ads().CanShowRewardedVideo());
    service.Enable();
    // Enabling alone is not relied on here: an ad is requested anew before the offer is expected
    // back.
    Load();
    EXPECT_TRUE(Ads().CanShowRewardedVideo());

    // A view that is taken away pays nothing, and the next one pays once.
    Watch();
    // Switched off in the middle of a view, the service must drop its callback. Otherwise the next
    // view would pay for both, and rewards would be 2 at the end.
    service.Disable();
    service.Enable();
    RunFrames(40);
    Tap("collectButton");
    Load();
    EXPECT_EQ(rewards, 0);
    Watch();
    RunFrames(40);
    Tap("collectButton");
    RunFrames(5);
    EXPECT_EQ(rewards, 1);
}

TEST_F(AdServiceTest, InterstitialsAreForThosePlayersWhoSeeAds) {
    EXPECT_FALSE(Ads().HasInterstitials());
    sdk->behaviour.fillsInterstitials = true;
    EXPECT_TRUE(Ads().HasInterstitials());
    game.game.player.canSeeAds = false;
    RunFrames(3);
    // For a player without ads this must not even load one, hence the empty list of calls.
    Ads().ShowInterstitial();
    EXPECT_EQ(Calls(), "");
    game.game.player.canSeeAds = true;
    Ads().ShowInterstitial();  // loads one
    RunFrames(3);
    EXPECT_TRUE(Ads().CanShowInterstitial());
    // Throws away the calls made for loading, so that the next look shows those of the showing.
    Calls();
    Ads().ShowInterstitial();
    EXPECT_TRUE(Calls().ends_with("showInterstitialAd(#5, TemporarySurfaceName) "));
    RunFrames(3);
    EXPECT_TRUE(Tap("closeButton"));  // nothing is lost
    RunFrames(3);
    EXPECT_FALSE(Engine::Interlude::IsOn());
    PlayerUtils::AddRemoveAds();
    EXPECT_FALSE(Ads().CanShowInterstitial());
}

TEST_F(AdServiceTest, BannersWaitForTheStartAndKeepTheirOrder) {
    game.game.player.canSeeAds = true;
    Ads().SetBannerPosition(BannerPosition::BottomCenter);
    Ads().ShowBanner();
    // Cleared after ShowBanner, so both expected calls must come from the frames that follow: the
    // request waits, and the view is created before it is shown.
    calls.clear();
    RunFrames(3);
    EXPECT_EQ(calls, (std::vector<std::string>{"createBannerView(MOB_PLONKO_BAN, -1, -1)",
                                               "showBannerAd(#5, 60, 1770, 960, 150, 320, 50)"}));
    // The game makes room for one that is there, and for no other.
    EXPECT_EQ(Engine::Screen::RoomBelow(), 0);
    sdk->behaviour.fillsBanners = true;
    Ads().ShowBanner();
    // Hidden before a frame has run, the banner that was asked for must not claim its room when
    // the SDK answers later.
    Ads().HideBanner();
    RunFrames(3);
    EXPECT_EQ(Engine::Screen::RoomBelow(), 0);
    Ads().ShowBanner();
    RunFrames(3);
    EXPECT_EQ(Engine::Screen::RoomBelow(), 150);

    PlayerUtils::AddRemoveAds();
    calls.clear();
    Ads().ShowBanner();
    EXPECT_TRUE(calls.empty());
    // Hiding still has to work once ads are removed, or a banner that is already up would stay. It
    // takes effect at once, without a frame in between.
    Ads().HideBanner();
    EXPECT_EQ(calls, std::vector<std::string>{"hide(#5)"});
    EXPECT_EQ(Engine::Screen::RoomBelow(), 0);
}

// Taps, pauses, failures, late and repeated messages in any order.
TEST_F(AdServiceTest, OneViewOneReward) {
    using Showing = Behaviour::Showing;
    // The fixed seed repeats the same steps on every run, so the step number in the trace leads
    // back to a failure.
    Engine::Random random(7);
    int views = 0;
    bool isEarned = false;
    // Counts a view when the collect button appears, not for each frame it stays: absent, there,
    // there, absent, there makes two.
    const auto count = [&] {
        const bool wasEarned = std::exchange(isEarned, Engine::Scene::Find("collectButton") != nullptr);
        views += isEarned && !wasEarned;
    };
    // Looking once per step would miss a button that comes and goes within one RunFrames, so the
    // count hangs on an event of every frame.
    const auto counting = Engine::Application::OnWriteFiles.Subscribe(nullptr, count);  // every frame
    for (int step = 0; step < 6000; ++step) {
        SCOPED_TRACE(step);
        switch (random.Int(0, 14)) {
            case 0:
            case 1:
            case 2:
                if (!Engine::Interlude::IsOn()) Watch();
                break;
            case 3: Tap("closeButton"); break;
            case 4: Tap("stayButton"); break;
            case 5: Tap("leaveButton"); break;
            case 6:
            case 7: Tap("collectButton"); break;
            case 8: Engine::Input::PressKey(Engine::Key::Escape); break;
            case 9:
                Engine::Loop::Pause(true);
                RunFrames(3);
                Engine::Loop::Pause(false);
                break;
            case 10:
                sdk->behaviour.showing = random.Percent(70) ? Showing::Card : static_cast<Showing>(random.Int(0, 3));
                break;
            case 11: sdk->behaviour.fillsRewarded = random.Percent(80); break;
            case 12: sdk->behaviour.framesLate = random.Int(0, 4); break;
            default: RunFrames(random.Int(1, 40)); break;
        }
        // What an ad that is gone still has to say changes nothing.
        for (const std::string& call : std::exchange(calls, {})) {
            // Half of the destroyed ads send one more message. The prefix has 19 characters and
            // the closing bracket is one more, so "destroyRewardedAd(#5)" with its 21 leaves the
            // one character "5".
            if (!call.starts_with("destroyRewardedAd(#") || random.Percent(50)) continue;
            const std::string hash = call.substr(19, call.size() - 20);
            NativeBridge::SendMessage("OnRewardedAdDismissed", hash + ":1:CastSpell:late");
        }
        // In the middle of things a reward may be outstanding, so only too many are an error here;
        // equality is asked for at the end.
        ASSERT_LE(rewards, views);
    }
    while (Tap("leaveButton") || Tap("closeButton")) RunFrames(1);
    // The loop above has closed whatever was still open; these frames let messages held back by
    // framesLate arrive before the sums are compared.
    RunFrames(20);
    EXPECT_EQ(rewards, views);
    // Without enough finished views, equal sums would say little: 0 equals 0 as well.
    EXPECT_GT(views, 50);

    // Who closes the program instead of the card has his reward as well.
    sdk->behaviour = {.cardSeconds = 0.5f};
    RunFrames(20);
    Load();
    Watch();
    RunFrames(40);
    // The card has run its time but nobody tapped on collect. The view is already counted, so
    // closing must not cost the reward.
    Engine::Loop::Close();
    EXPECT_EQ(rewards, views);
}
