/*
 * Checks that a time stored while the clock ran far ahead is treated as the present once the clock
 * is right again. The fixture replaces the clock, keeps files in a temporary folder and answers
 * requests through the local backend, logging their URLs. Some helpers leave a noted time behind,
 * others tell whether the wait that follows from it is over. Several of them load the services
 * anew, so that the answer has to come from what was kept. One table pairs the helpers, and a
 * single loop moves the clock around them.
 */
#include <gtest/gtest.h>

#include "Ads/Engine/NativeBridge.h"
#include "Ads/HouseSdk/HouseSdk.h"
#include "Engine/Core/Clock.h"
#include "Engine/Core/NotedTime.h"
#include "Engine/Files/Folders.h"
#include "Engine/Network/LocalServers.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Notifications.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/Errors/KGErrorRepository.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/ABTest/ABTestService.h"
#include "Framework/Services/Analytics/Client/DictionaryFile.h"
#include "Framework/Services/Analytics/Client/Session.h"
#include "Framework/Services/Attribution/HBRLAttributionService.h"
#include "Framework/Services/Compliance/ComplianceService.h"
#include "Framework/Services/Compliance/ComplianceServiceConsts.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"
#include "Framework/Services/Instruments/InstrumentsService.h"
#include "Framework/Services/MakersServers/JwtTokens.h"
#include "Framework/Services/Moderation/PictalooService.h"
#include "Framework/Services/Privacy/HBRLCoreComplianceService.h"
#include "Framework/Services/PublicApi/QApiService.h"
#include "Framework/Services/TokenProxy/KeptToken.h"
#include "Framework/Services/User/UserService.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Services/ChestService.h"
#include "Game/Services/OfferProvider.h"
#include "LocalBackend/LocalBackend.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestGame.h"
#include "Tests/Support/TestScreens.h"

using namespace ZazaVediv::Framework;
using namespace ZazaVediv::Plonko;
using Engine::DateTime;
using Tarvo::Ads::NativeBridge;
using Tarvo::Ads::House::Behaviour;
using Tarvo::Ads::House::HouseSdk;

namespace {

class WrongClockTest : public testing::Test, public TestGame {
  protected:
    WrongClockTest() {
        // The clock and the folder are members, so both exist before this body runs and can be
        // handed out here.
        Engine::Clock::Use(&clock);
        Engine::Folders::KeepAllIn(folder.Path());
        Engine::Device::Instance().locale = "en_GB";
        ContextBuilder::Create()
            .BeginContext("ctx/common")
            .PutData("appid", "app")
            .EndContext()
            .BeginContext("ctx/abservice")
            .EndContext()
            .BeginContext("HBRLCoreComplianceService")
            .EndContext()
            .BeginContext("GDPRClientService")
            .PutData("HashSecretCode", Servers::Get().compliance.secret);
        // The space after each URL keeps neighbours apart in the log, which IsAskedForTest
        // searches.
        Engine::LocalServers::Add(ZazaVediv::LocalBackend::kOrigin, [this](const Engine::HttpRequest& request) {
            requests += request.url + " ";
            return ZazaVediv::LocalBackend::Answer(request);
        });
    }
    // The body of a destructor runs before the members go, so the engine lets go of the clock
    // while it still exists.
    ~WrongClockTest() override { Engine::Clock::Use(nullptr); }

    // The program starts, with what it kept.
    template <class Service, class Interface = Service>
    std::shared_ptr<Service> Start(std::shared_ptr<Service> service = std::make_shared<Service>()) {
        const TestServices base;
        KGErrorRepository::Reset();
        // Without this, the "/register" logged while the clock was ahead would still be found
        // after the second start, and IsAskedForTest would be true whatever the service did.
        requests.clear();
        // Interface is the key the service is registered under, Service the type the caller gets
        // back. They differ where a test needs the concrete class, as with ABTestService under
        // IABTestService.
        ServiceLocator::Instance().LoadServices(
            ServiceBatch()
                .Add<IUserService>(std::make_shared<UserService>())
                .Add<IHBRLCoreComplianceService>(std::make_shared<HBRLCoreComplianceService>())
                .Add<IQApiService>(std::make_shared<QApiService>())
                .Add<IInstrumentsService>(std::make_shared<InstrumentsService>())
                .Add<Interface>(service));
        // Work that the services leave to later frames gets its turn before the caller looks at
        // the result.
        RunFrames(20);
        return service;
    }
    static IPersistencyService& Db() { return ServiceLocator::Instance().GetService<IPersistencyService>(); }
    static int64_t Now() { return DateTime::UtcNow().UnixSeconds(); }

    // The age gate

    void EnterChildsAge() {
        using namespace ComplianceServiceConsts;
        // Writes the answers of the age gate straight into persistency, so no dialog has to be
        // clicked through. Only the entry date depends on the clock, and it is the noted time that
        // the case is about.
        Db().SetString(Persistency::Age, "13-17");
        Db().SetLong(Persistency::AgeEntryUtcDate, Now());
        Db().SetBool(Persistency::IsSubjectToAgeGate, true);
        Db().SetBool(Persistency::TermsOfServicesStatus, true);
        Db().SetString(Persistency::OriginalLocale, "en_GB");
    }
    // The answer is whether the button for a new age is active. A missing button also gives false,
    // which fits a wait that still runs, but the last check of the case expects true and would
    // fail.
    bool MayEnterAgeAnew() {
        Start<ComplianceService, IComplianceService>(std::make_shared<ComplianceService>([] { return std::string(); }));
        auto* dialogs = Engine::Scene::FindComponent<ComplianceDialogController>();
        EXPECT_EQ(dialogs->CurrentDialogType(), DialogType::AgeGateHardAge);
        for (const auto* each : dialogs->Object().GetAllInChildren<Engine::Component>()) {
            if (each->Object().name == "hardAgeUpdateAgeButton") return each->Object().IsActive();
        }
        return false;
    }

    // A token

    static bool IsTokenFetched() {
        // The result is true only if the last callback ran, that is, if no kept token would do.
        // That callback has to run before Get returns, as the flag is read right after. Passing a
        // token to done lets the first call leave one behind for the second.
        bool isFetched = false;
        KeptToken<KJwtToken>("TOKEN").Get(
            Db(), [](const KJwtToken&) {}, [] {},
            [&](const auto& done) {
                isFetched = true;
                done("t0k3n");
            });
        return isFetched;
    }

    // The pause between two questions for a test

    bool IsAskedForTest() {
        const auto tests = std::make_shared<ABTestService>();
        // These handlers do nothing, because the answer is read from the request log. They are
        // attached before Start, since the service runs its first frames in there.
        tests->OnRegisterTestSuccess.Subscribe(nullptr, [](const auto&) {}).Keep();
        tests->OnRegisterTestFail.Subscribe(nullptr, [](const auto&) {}).Keep();
        tests->OnExitTest.Subscribe(nullptr, [](const auto&) {}).Keep();
        tests->OnBootFlowCompleted.Subscribe(nullptr, [] {}).Keep();
        Start<ABTestService, IABTestService>(tests);
        return requests.find("/register") != requests.npos;
    }

    // A card that is seen for a reward

    static void NoteReward() {
        // Stores the time directly, so no card has to be shown and watched first.
        Engine::PreferenceStore::Instance().SetString("house_ads_last_reward", DateTime::UtcNow().ToIso());
    }
    static bool IsCardReady() {
        Behaviour behaviour;
        // Has to agree with the table, where this pause stands as 0.25 hours.
        behaviour.pauseMinutes = 15;
        // A new HouseSdk for each question keeps an earlier instance's memory out of the answer.
        NativeBridge::Load(std::make_shared<HouseSdk>(behaviour));
        const auto card = NativeBridge::CallStatic("createRewardedAd", {std::string("slot"), std::string("surface")});
        NativeBridge::CallStatic("precacheRewardedAd", {card});
        RunFrames(5);
        return NativeBridge::As<bool>(NativeBridge::CallStatic("isRewardedAdAvailable", {card}));
    }

    // The analytics client's sessions

    int64_t SessionAfterEnd() {
        // The store lies in the temporary folder, so a second call finds the session that the
        // first one ended. A start time in the future would show as a negative session time.
        SDK::DictionaryFile store(folder / "sessions");
        SDK::Session session(store);
        EXPECT_GE(session.GetSessionTime(), 0);
        session.EndSession();
        return session.GetIndex();
    }

    const TemporaryFolder folder;
    // Time stands at this instant until the test moves it, so no case depends on how long the run
    // takes.
    Engine::SetClock clock{DateTime({2026, 5, 1}, DateTime::Kind::Utc).Ticks()};
    std::string requests;
};

}  // namespace

PROCESS_EACH(WrongClockTest);

// A time that was noted while the clock was five years ahead must not make any wait longer once the clock is right.
TEST_F(WrongClockTest, WhatItNotedCountsAsNow) {
    game.player.chests = {{1, 100, 0}};
    // The case notes with true and checks with false, so that the check cannot begin the offer it
    // asks about.
    const auto isOffered = [](bool canBegin) {
        return OfferProvider::Instance().GetOfferStatus(OfferProvider::OFFER_STARTER_PACK, canBegin).isActive;
    };
    // Serves as both note and isOver: the first call is made for its effect on the chest, the
    // later ones for their result.
    const auto isChestOpen = [] {
        ChestService::Instance().CheckChestState();
        return ChestService::Instance().GetChestStatus() == ChestStatus::READY_TO_UNLOCK;
    };
    const auto noteReport = [] { Db().SetString("reported_users_info", R"({"u2":)" + std::to_string(Now()) + "}"); };
    const auto mayReport = [this] { return Start<PictalooService, IPictalooService>()->CanReportUser("u2"); };
    const auto noteInstall = [] {
        Db().SetString("hbrl-attribution-app-data", R"({"fit":)" + std::to_string(Now()) + "}");
    };
    // An install cannot lie in the future, so the service has to correct the stored time as soon
    // as the clock is right.
    const auto isInstalled = [this] { return Start<HBRLAttributionService>()->GetFirstInstallTimestamp() <= Now(); };
    const auto remind = [] { Engine::Notifications::Schedule({.id = 1}, Engine::TimeSpan::Hours(1)); };
    const auto wasReminded = [] {
        RunFrames(1);
        return Engine::Notifications::All().empty();
    };
    const struct {
        const char* what;
        double hours;  // 0: it is over as soon as the clock is right
        std::function<void()> note;
        std::function<bool()> isOver;
    } cases[] = {
        {"a child's wait", 24, [this] { EnterChildsAge(); }, [this] { return MayEnterAgeAnew(); }},
        {"a token", 0, [] { IsTokenFetched(); }, [] { return IsTokenFetched(); }},
        {"the pause between tests", 12, [this] { IsAskedForTest(); }, [this] { return IsAskedForTest(); }},
        {"a report about a player", 24, noteReport, mayReport},
        {"a session", 0.1, [this] { SessionAfterEnd(); }, [this] { return SessionAfterEnd() == 2; }},
        {"the install", 0, noteInstall, isInstalled},
        {"a chest", 3, [&] { isChestOpen(); }, isChestOpen},
        {"an offer", 24, [&] { isOffered(true); }, [&] { return !isOffered(false); }},
        {"a reminder", 1, remind, wasReminded},
        {"the pause after a reward", 0.25, NoteReward, IsCardReady},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // The clock is not set back between cases. The second one starts 24 hours and 1 second
        // after the first, so each case must depend on differences in time, not on a date.
        const auto move = [this](Engine::TimeSpan by) { clock.SetUtcTicks(clock.UtcTicks() + by.ticks); };
        // This is 1825 days. With the leap day of 2028 in between, the first case notes its time
        // on 30 April 2031.
        constexpr auto kFiveYears = Engine::TimeSpan::Days(5 * 365);
        move(kFiveYears);
        each.note();
        move(-kFiveYears);
        // Checks both directions: a wait with hours must not be over yet, so dropping the noted
        // time altogether would fail here too.
        EXPECT_EQ(each.isOver(), each.hours == 0);
        if (each.hours == 0) continue;
        // The extra second takes the clock past the limit, whether the limit itself counts as over
        // or not. For the session, 0.1 hours makes 361 seconds.
        move(Engine::TimeSpan::Hours(each.hours) + Engine::TimeSpan::Seconds(1));
        EXPECT_TRUE(each.isOver());
    }
}
