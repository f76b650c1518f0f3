/*
 * Boots AnalyticsService through the ServiceLocator and checks what it passes on to its adapters,
 * when, and in which order. The first tests attach probes that write their calls into one shared
 * text, which Taken() reads and empties. The last ones let the service build its own adapters and
 * look at the files, at the posts to a local server and at what the attribution partner was told.
 * Configuration comes from the context, so the values are put there before Boot. A table test in
 * between covers the choice of partner without any service.
 */
#include "Framework/Services/Analytics/AnalyticsService.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <thread>

#include "Engine/Core/DateTime.h"
#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Network/LocalServers.h"
#include "Engine/Platform/InstallAttribution.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Core/Threading/EnginePlatformBroadcaster.h"
#include "Framework/Services/Analytics/AnalyticsImplementationEvent.h"
#include "Framework/Services/Analytics/AttributionProviders.h"
#include "Framework/Services/Analytics/Client/Event.h"
#include "Framework/Services/Analytics/Client/KAConfig.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Framework/Services/Privacy/IHBRLPersonalDataAccessService.h"
#include "Framework/Services/User/UserService.h"
#include "Framework/Start/KGApp.h"
#include "Framework/Start/KGAppConfig.h"
#include "LocalBackend/LocalBackend.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/NobodyAsks.h"
#include "Tests/Support/PrivacyStub.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace ZazaVediv::Framework;

namespace {

std::string told;

// Writes down what it is told.
struct ProbeAdapter : IAnalyticsAdapter {
    // Readiness is settled here and never changes, so an adapter made with false stays unready
    // after Start.
    explicit ProbeAdapter(std::string id, bool ready = true) : id(std::move(id)), ready(ready) {}
    void Say(const std::string& what) { told += id + "." + what + " "; }

    std::string GetImplementationId() const override { return id; }
    void SetService(IAnalyticsService*) override {}
    void Awake() override { Say("Awake"); }
    void Start() override { Say("Start"); }
    bool IsReady() const override { return ready; }
    void OnServiceReady() override { Say("Ready"); }
    void Enable(bool isEnabled) override { Say(isEnabled ? "Enable" : "Disable"); }
    void TrackEvent(const std::string& name, const EventData& data) override {
        Say(name);
        // Thrown after the name is noted, so the record shows that the call came. The data of the
        // earlier event stays in last.
        if (isBroken) throw std::runtime_error(id);
        last = data;
    }
    // Goes through TrackEvent under the amount as its name, so 499 is noted as "499" and isBroken
    // works here too. Handing over last leaves it as it was.
    void TrackRevenue(int amount, const EventData&) override { TrackEvent(std::to_string(amount), last); }
    // Returns the bare amount, by which a test can tell that the call reached a probe.
    AnyValue CreateServerRevenueEvent(int amount, const EventData&) override { return amount; }
    // A plus stands for a value added to the configuration and a minus for one removed.
    void AddConfigFromContext(const std::string& key, ValueFactory) override { Say("+" + key); }
    void RemoveConfigFromContext(const std::string& key) override { Say("-" + key); }
    void DestroyAnalyticsData() override { Say("Destroy"); }

    std::string id;
    bool ready;
    bool isBroken = false;
    EventData last;
};

// Answers every question for personal data with nothing. It is for the tests in which the service
// builds its own adapter, and is loaded before that service.
struct NoPersonalData : AbstractService, IHBRLPersonalDataAccessService {
    std::optional<std::string> GetData(const std::string&) const override { return std::nullopt; }
    const PersonalDataAccessProvider* GetDataAccessProvider(const std::string&) const override { return nullptr; }
    void AddDataAccessProvider(PersonalDataAccessProvider) override {}
    void RemoveDataAccessProvider(const std::string&) override {}
};

// Puts probes in the place of the two adapters the service would make itself. When the second one
// is made is still the service's decision, and that is what the test looks at.
struct WithAttribution : AnalyticsService {
    Adapter CreateOwnAdapter() override { return std::make_shared<ProbeAdapter>("own"); }
    Adapter CreateAttributionAdapter() override { return std::make_shared<ProbeAdapter>("attribution"); }
};

class AnalyticsServiceTest : public testing::Test {
  protected:
    // Opens the service's context without values. Tests that need some open it again and fill it
    // before Boot.
    AnalyticsServiceTest() { ContextBuilder::Create().BeginContext("AnalyticsService"); }
    std::string Taken() { return std::exchange(told, {}); }
    template <class Service>
    Service& Boot(std::shared_ptr<Service> service) {
        // All four go in as one batch. When this returns, the adapters have already been woken
        // and, as far as they are ready, started, so a test that is not interested in that calls
        // Taken() first.
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IPersistencyService>(persistency)
                                                    .Add<IUserService>(std::make_shared<UserService>())
                                                    .Add<IHBRLCoreComplianceService>(privacy)
                                                    .Add<IAnalyticsService>(service));
        return *service;
    }

    // Held by the fixture, so that a test can raise the events of these services and look into the
    // stored values.
    const std::shared_ptr<PersistencyService> persistency = std::make_shared<PersistencyService>();
    const std::shared_ptr<PrivacyStub> privacy = std::make_shared<PrivacyStub>();
    const LogWatch log;
};

}  // namespace

PROCESS_EACH(AnalyticsServiceTest);

TEST_F(AnalyticsServiceTest, HandsEverythingOnInOrder) {
    const auto a = std::make_shared<ProbeAdapter>("a"), b = std::make_shared<ProbeAdapter>("b");
    AnalyticsService& service = Boot(std::make_shared<AnalyticsService>(std::vector<AnalyticsService::Adapter>{a, b}));
    // Each step is finished for all adapters before the next one begins.
    EXPECT_EQ(Taken(), "a.Awake b.Awake a.Start b.Start a.Ready b.Ready ");
    service.TrackEvent("ui", {{"type", "tap"}, {"none", std::nullopt}});
    service.TrackRevenue(499, {});
    service.AddConfigFromContext("test_key", [] { return "t"; });
    EXPECT_EQ(Taken(), "a.ui b.ui a.499 b.499 a.+test_key b.+test_key ");
    EXPECT_EQ(b->last, (EventData{{"type", "tap"}, {"none", std::nullopt}}));
    // Only the adapter with the given id is asked. An id that nobody has gives a null value rather
    // than an error.
    EXPECT_EQ(service.CreateServerRevenueEvent("b", 7, {}).Get<int>(), 7);
    EXPECT_TRUE(service.CreateServerRevenueEvent("c", 7, {}).IsNull());
    // The partner's name is settled and stored even though only probes are attached.
    EXPECT_EQ(persistency->GetString("TrackingAttributionImplId"), "AppsFlyer");

    // A storage failure becomes an event of its own and reaches the adapters like any other.
    persistency->OnAdapterFailed.Raise({{"storage_key", "player"}});
    EXPECT_EQ(Taken(), "a.data_adapter_inconsistency b.data_adapter_inconsistency ");

    int sessions = 0;
    service.OnSessionCreated.Subscribe(nullptr, [&] { ++sessions; }).Keep();
    // A session event of one adapter is passed on as the service's own, once.
    b->OnSessionCreated.Raise();
    EXPECT_EQ(sessions, 1);
}

TEST_F(AnalyticsServiceTest, AnAdapterThatFailsHarmsNobodyElse) {
    const auto a = std::make_shared<ProbeAdapter>("a"), b = std::make_shared<ProbeAdapter>("b");
    AnalyticsService& service = Boot(std::make_shared<AnalyticsService>(std::vector<AnalyticsService::Adapter>{a, b}));
    Taken();
    // Broken only after the boot, so that the service is ready and the calls do get through.
    a->isBroken = true;
    service.TrackEvent("ui", {});
    service.TrackRevenue(499, {});
    // The first adapter throws each time, and the second still gets both calls.
    EXPECT_EQ(Taken(), "a.ui b.ui a.499 b.499 ");
    // One logged exception for each of the two failed calls; none of them reaches the caller.
    EXPECT_EQ(log.Count(Engine::Log::Channel::Exception), 2);
}

TEST_F(AnalyticsServiceTest, DropsEventsWhileAnAdapterIsNotReady) {
    const auto a = std::make_shared<ProbeAdapter>("a", false), b = std::make_shared<ProbeAdapter>("b");
    AnalyticsService& service = Boot(std::make_shared<AnalyticsService>(std::vector<AnalyticsService::Adapter>{a, b}));
    EXPECT_TRUE(log.Contains("'a' AnalyticsAdapter is not ready. Please check the Config."));
    service.TrackEvent("ui", {});
    // The start stops at the first adapter that is not ready: b is woken but not started, and
    // nobody hears Ready. The ui event is missing for both.
    EXPECT_EQ(Taken(), "a.Awake b.Awake a.Start ");
    EXPECT_TRUE(log.Contains("You cannot use this service, because it is not ready."));

    AnalyticsImplementationEvent event;
    event.implementationId = "a";
    event.type = AnalyticsImplementationEvent::kTrackingProviderConversion;
    event.payload = {{"campaign", "spring"}};
    service.PublishEvent(event);  // kept all the same
    // Payloads are kept by adapter id and by type, so the conversion is found while the same
    // adapter has nothing for the opening of the app.
    ASSERT_TRUE(service.GetTrackingProviderConversionPayload("a"));
    EXPECT_FALSE(service.GetTrackingProviderAppOpenAttributionPayload("a"));
}

TEST_F(AnalyticsServiceTest, TheAttributionAdapterWaitsForThePlayersAge) {
    // With this the privacy service has a question about tracking that the player must answer
    // first.
    privacy->asks = true;
    Boot(std::make_shared<WithAttribution>());
    const auto compliance = std::make_shared<NobodyAsks>();
    // Comes after the service under test is running, so the service must notice a compliance
    // service that is loaded later.
    ServiceLocator::Instance().LoadServices(ServiceBatch().Add<IComplianceService>(compliance));
    compliance->OnAgeGateVerified.Raise();
    EXPECT_EQ(Taken(), "own.Awake own.Start own.Ready ");  // the question about tracking is still open

    // Any answer settles the question, a refusal too. It does not start the adapter by itself,
    // though; that takes the next notice of the age gate.
    privacy->status = AppTrackingAuthorizationStatus::Denied;
    privacy->OnAppleAppTrackingTransparencyConsentChanged.Raise(privacy->status);
    EXPECT_EQ(Taken(), "");
    compliance->OnAgeGateVerified.Raise();
    EXPECT_EQ(Taken(), "attribution.Awake attribution.Start attribution.Ready ");
    // Repeated notices of either kind must not make a second attribution adapter.
    compliance->OnAgeGateVerified.Raise();
    privacy->OnAppleAppTrackingTransparencyConsentChanged.Raise(privacy->status);
    EXPECT_EQ(Taken(), "");
}

// The configuration may leave him out where the platform asks about tracking, and in the editor.
TEST(AttributionProviders, ThePartnerOfTheFirstLaunchStaysUntilThereIsANewerOne) {
    const auto since = [](int year) { return Engine::DateTime({year}, Engine::DateTime::Kind::Utc); };
    // "twin" has the same date as "new", to show what happens when neither is newer.
    const std::vector<AttributionProvider> known = {{"new", since(2021)}, {"old", since(2018)}, {"twin", since(2021)}};
    // With nothing stored, the requested partner is taken if he is known, otherwise "new". A
    // stored one gives way to a newer one, and to an older one only if that is forced. Equal dates
    // change nothing: "twin" after "new" stays "new" even when forced.
    const struct {
        const char *requested, *stored;
        bool isOlderForced;
        const char* chosen;
    } choices[] = {
        {"old", "", false, "old"},    {"unheard of", "", false, "new"}, {"new", "old", false, "new"},
        {"old", "new", false, "new"}, {"old", "new", true, "old"},      {"twin", "new", true, "new"},
    };
    const LogWatch log;
    for (const auto& each : choices) {
        EXPECT_EQ(AttributionProvider::Choose(each.requested, each.stored, each.isOlderForced, known), each.chosen)
            << each.requested << " after " << each.stored;
    }
    // Without a list the built-in one applies. It has no "Other", so the choice falls to
    // AppsFlyer.
    EXPECT_EQ(AttributionProvider::Choose("Other", "", false), "AppsFlyer");

    using Mode = ATTAttributionAdapterRunMode;
    using enum AttributionAdapterKind;
    // On Ios, Normal takes the partner even without consent, Off only with it, and RunOffline not
    // even then. RunDisabled gives the mock in the editor but changes nothing on Android.
    const struct {
        Mode mode;
        Platform platform;
        bool isAuthorized;
        AttributionAdapterKind kind;
    } kinds[] = {
        {Mode::Normal, Platform::Ios, false, Partner},
        {Mode::Off, Platform::Ios, true, Partner},
        {Mode::Off, Platform::Ios, false, None},
        {Mode::RunOffline, Platform::Ios, true, None},
        {Mode::RunDisabled, Platform::Editor, true, Mock},
        {Mode::Normal, Platform::Editor, true, Partner},
        {Mode::RunDisabled, Platform::Android, false, Partner},
    };
    for (const auto& each : kinds) {
        // The difference of the pointers is the row, counted from 0, and names the case that
        // failed.
        EXPECT_EQ(ChooseAttributionAdapter(each.mode, each.platform, each.isAuthorized), each.kind) << &each - kinds;
    }
}

TEST_F(AnalyticsServiceTest, TheConfigurationNamesWhereEventsWait) {
    const TemporaryFolder folder;
    Engine::Folders::KeepAllIn(folder.Path());
    Engine::Loop::Reset();
    // The service reads these values as it starts, so they must be in place before Boot.
    ContextBuilder::Create()
        .BeginContext("AnalyticsService")
        .PutData("ApplicationId", "app")
        .PutData("BufferType", SDK::BufferType::AsyncThreadSqlite)
        .PutData("BatchEventCountToSent", 50);
    ServiceLocator::Instance().LoadServices(
        ServiceBatch().Add<IHBRLPersonalDataAccessService>(std::make_shared<NoPersonalData>()));
    EXPECT_TRUE(Boot(std::make_shared<AnalyticsService>()).IsReady());
    // The value from the context has reached the client: the database is there, and the text file
    // of the other buffer is not.
    EXPECT_TRUE(std::filesystem::exists(folder / "kest_analytics_buffer.db"));
    EXPECT_FALSE(std::filesystem::exists(folder / "kest_analytics_buffer"));
}

// From the age gate on, the partner hears of the player, and our own server of the partner.
TEST_F(AnalyticsServiceTest, ThePartnerIsIntroducedOnce) {
    using Engine::InstallAttribution;
    const TemporaryFolder folder;
    Engine::Folders::KeepAllIn(folder.Path());
    Engine::Loop::Reset();
    EnginePlatformBroadcaster::Initialize();
    std::string sent;
    SDK::Event last;
    // Writes down each post by its name or type, as the order of arrival is part of what is
    // checked.
    Engine::LocalServers::Add(ZazaVediv::LocalBackend::kOrigin, [&](const Engine::HttpRequest& request) {
        last = Engine::FromJson<SDK::Event>(request.body);
        const auto* name = SDK::Find(last.d, "ev");
        sent += (name ? **name : last.e) + " ";
        // A post to this address also shows the partner's id in brackets, so one comparison covers
        // the name, the address and the id.
        if (request.url.ends_with("/analytics/id-mapping")) sent += "(" + SDK::Find(*last.p, "afid")->value() + ") ";
        return Engine::HttpReply{.status = 200, .body = "ok"};
    });
    // Runs enough frames for the waiting posts to go out, then returns their names and begins a
    // new list.
    const auto sentNow = [&] {
        for (int i = 0; i < 60; ++i) Engine::Loop::RunFrame(false);
        return std::exchange(sent, {});
    };
    // The token map lets only "ui" through to the partner. The date under RevokeEventPersistence
    // takes back an earlier report of the conversion event, which matters further down.
    ContextBuilder::Create()
        .BeginContext("AnalyticsService")
        .PutData("ApplicationId", "app")
        .PutData("AppsFlyerDevKey", "key")
        .PutData("AppsFlyerCustomEventTokenMap", Engine::OrderedMap<std::string>{{"ui", "ui"}})
        .PutData("RevokeEventPersistence", Engine::OrderedMap<Engine::DateTime>{
                                               {"appsflyer_conversion_event", Engine::DateTime::FromUnixSeconds(5)}});
    ServiceLocator::Instance().LoadServices(
        ServiceBatch().Add<IHBRLPersonalDataAccessService>(std::make_shared<NoPersonalData>()));
    AnalyticsService& service = Boot(std::make_shared<AnalyticsService>());
    const auto compliance = std::make_shared<NobodyAsks>();
    ServiceLocator::Instance().LoadServices(ServiceBatch().Add<IComplianceService>(compliance));
    service.TrackEvent("ui", {});
    EXPECT_EQ(sentNow(), "i l post_login ui ");
    // Before the age gate our own server gets the events, but the partner hears nothing.
    EXPECT_EQ(InstallAttribution::lastEvent, "");

    compliance->OnAgeGateVerified.Raise();
    const std::string introduction = sentNow();
    // The id in the mapping must be the very one that the partner's library gives for this
    // installation.
    EXPECT_EQ(introduction, "appsflyer_id_mapping id_mapping (" + InstallAttribution::InstallId().value() + ") ");
    service.TrackEvent("ui", {{"type", "play"}});
    service.TrackEvent("language", {});
    // "language" came later but is not in the token map, so the partner's last event is still
    // "ui". Our own server gets both.
    EXPECT_EQ(InstallAttribution::lastEvent, "ui");
    service.TrackRevenue(199, {});
    EXPECT_EQ(InstallAttribution::lastEvent, "af_purchase");
    // The amount is in hundredths: 199 becomes "1.99". The partner gets it under names of his own,
    // while our server sees the usual "r".
    EXPECT_EQ(InstallAttribution::lastValues,
              (InstallAttribution::Values{{"af_currency", "USD"}, {"af_revenue", "1.99"}, {"af_quantity", "1"}}));
    EXPECT_EQ(sentNow(), "ui language r ");

    // It was reported once, and once more since the day that takes this back.
    persistency->SetBool("EventSent_appsflyer_conversion_event", true);
    for (int i = 0; i < 2; ++i) InstallAttribution::listener.onConversionDataSuccess(R"({"campaign":"spring"})");
    // The first is no JSON at all, and the others are JSON but no object with names and values.
    // None of them leads to an event.
    for (const char* nothing : {"<html>", "null", "[]"}) InstallAttribution::listener.onAppOpenAttribution(nothing);
    EXPECT_EQ(sentNow(), "appsflyer_conversion_event ");
    EXPECT_TRUE(log.Contains("appsflyer_appopenttribution is no answer that can be read."));
    InstallAttribution::listener.onAppOpenAttribution(R"({"link":{"to":["map"]},"age":null})");
    EXPECT_EQ(sentNow(), "appsflyer_appopenttribution ");
    // A nested value travels as its JSON text, and a null as a value that is not there.
    EXPECT_EQ(*SDK::Find(*last.p, "link"), R"({"to":["map"]})");
    EXPECT_EQ(*SDK::Find(*last.p, "age"), std::nullopt);
    EXPECT_TRUE(service.GetTrackingProviderConversionPayload("AppsFlyer"));
    EXPECT_TRUE(persistency->GetBool("AttributionSent"));

    // The join makes sure that the publishing is over before the check, while no frame has run
    // yet. So the request can only be waiting.
    std::thread([&] { service.PublishEvent(TrackEventRequest("other", "thread", {}, true)); }).join();
    EXPECT_FALSE(persistency->HasKey("EventSent_thread")) << "it waits for the main thread";
    EXPECT_EQ(sentNow(), "thread ");
    // Once the frames have run, the event is sent and marked under "EventSent_" and its name, the
    // same kind of key that was set by hand above.
    EXPECT_TRUE(persistency->HasKey("EventSent_thread"));
}
