/*
 * Boots the framework with KGApp::Init and checks which services start in which frame, and when
 * the start counts as completed. The fixture listens to the ServiceLocator's logger, so the order
 * of the start messages becomes a list that the tests take piece by piece between steps. Those
 * steps are driven by hand: sections and listeners first, then Init, then frames of the loop, then
 * the answers to the first questions. One test instead runs the program repeatedly in processes
 * that share their files, and looks at what reaches a fake server.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Text.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Network/Http.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/Errors/KGException.h"
#include "Framework/Core/EventDispatcher.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Core/Logging/IAppender.h"
#include "Framework/Core/Logging/LogData.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Analytics/AnalyticsImplementationEvent.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Attribution/IHBRLAttributionService.h"
#include "Framework/Services/PlayerId/IQidService.h"
#include "Framework/Start/FrameworkServices.h"
#include "Framework/Start/KGApp.h"
#include "Framework/Start/KGAppConfig.h"
#include "LocalBackend/LocalBackend.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/FirstQuestions.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/Processes.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace ZazaVediv::Framework;
using Engine::Loop;

namespace {

// The contextInitializer handed to Init. Its "kgappid" differs on purpose from the "app" used
// everywhere else, so a test can tell which of the two KGApp::AppId() returns.
struct Sections : IContextInitializer {
    void Initialize() override {
        ContextBuilder::Create()
            .BeginContext("HBRLCoreComplianceService")
            .EndContext()
            .BeginContext("AnalyticsService")
            .PutData("ApplicationId", "app")
            .PutData("AppsFlyerDevKey", "key")
            .EndContext()
            .BeginContext("ctx/abservice")
            .EndContext()
            .BeginContext("ctx/qx7")
            .PutData("TarvoAppId", "1234567")
            .EndContext()
            .BeginContext("GDPRClientService")
            .PutData("HashSecretCode", Servers::Get().compliance.secret)
            .PutData("RollbackTimeScaleValue", 1.0f)
            .EndContext()
            .BeginContext("ctx/coreapp")
            .PutData("kgappid", "the game's own");
    }
};

// Collects the interfaces of the services in the order in which they have started.
struct Started : IAppender {
    // The arguments are read only after the ending has matched, so such a message must carry the
    // service's name as its first one. The name is cut after its last dot: "A.B.IUserService"
    // becomes "IUserService". Without a dot rfind gives npos, and npos + 1 wraps to 0, which keeps
    // the whole name.
    void Write(const LogData& data) override {
        if (!data.message.ends_with("is started!")) return;
        const std::string name = data.args[0].ToText();
        names.push_back(name.substr(name.rfind('.') + 1));
    }
    // Empties the list as it returns it, so each call yields just what has started since the call
    // before. That is how one test can check the tiers separately.
    std::vector<std::string> Taken() { return std::exchange(names, {}); }
    std::vector<std::string> names;
};

class StartTest : public testing::Test {
  protected:
    // The subscription is made before a test can call Init, so a completion raised within Init
    // would be counted too.
    StartTest() {
        Loop::Reset();
        Engine::Folders::KeepAllIn(folder.Path());
        ZazaVediv::LocalBackend::Start();
        Logger::Of<ServiceLocator>().SetLevel(LogLevel::Info);
        Logger::Of<ServiceLocator>().SetAppender(started);
        KGApp::OnInitCompleted.Subscribe(nullptr, [this] { ++completed; }).Keep();
    }

    // Declared first and therefore destroyed last, after the other members are gone.
    const TemporaryFolder folder;
    const std::shared_ptr<Started> started = std::make_shared<Started>();
    // A counter and not a flag, so that a second completion shows up as 2.
    int completed = 0;
    const LogWatch log;
};

using Names = std::vector<std::string>;

}  // namespace

PROCESS_EACH(StartTest);

// The first tier starts within Init, the second in the next frame, and the tests' service waits
// for the first questions to be answered.
TEST_F(StartTest, TheTiersBootOneAfterTheOther) {
    int flows = 0;
    KGApp::Init({.kgAppId = "app",
                 .onABTestRegisterSuccessCallback = [](const ABTestInstanceData&) {},
                 .onABTestRegisterFailCallback = [](const ABTestErrorArgs&) {},
                 .onABTestExitTestCallback = [](const ABTestInstanceData&) {},
                 .onABTestBootFlowCompletedCallback = [&] { ++flows; },
                 .contextInitializer = std::make_shared<Sections>()});
    EXPECT_EQ(started->Taken(),
              (Names{"IPersistencyService", "ServerChange", "IUserService", "IHBRLAppleAppTrackingComplianceService",
                     "IHBRLPersonalDataAccessService", "IHBRLCoreComplianceService"}));

    // The engine has to start the script that asks about tracking before anything else boots.
    Loop::RunFrame();
    EXPECT_EQ(started->Taken(), (Names{"IAnalyticsService", "EngineComplianceListenerService",
                                       "IHBRLAttributionService", "IQApiService", "IQidService", "IQX7ProxyService",
                                       "IInstrumentsService", "IComplianceService", "ITaskSchedulerService"}));
    // Nine more services are up, but the last tier is still missing, so the start is not complete.
    EXPECT_FALSE(KGApp::Initialized());

    AnswerFirstQuestions();
    EXPECT_EQ(started->Taken(), Names{"IABTestService"});
    EXPECT_TRUE(KGApp::Initialized());
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(flows, 0);  // the servers are still being asked
    // Ten frames leave room for the answer to arrive, and for a wrong second call to be noticed:
    // the count must be exactly 1.
    for (int i = 0; i < 10; ++i) Loop::RunFrame();
    EXPECT_EQ(flows, 1);

    // Once the start is complete, raising the event by hand must neither start a service nor
    // complete the start again.
    ServiceLocator::Instance().GetService<IComplianceService>().OnBootChecksCompleted.Raise({});
    EXPECT_EQ(started->Taken(), Names{});
    EXPECT_EQ(completed, 1);

    EXPECT_EQ(KGApp::AppId(), "the game's own");
    EXPECT_EQ(ApplicationInfo::ApplicationId(), "app");
    EXPECT_EQ(KGApp::RunMode(), Mode::Production);
    EXPECT_TRUE(KGApp::IsFirstInstallSession());
    EXPECT_GT(KGApp::GetFirstInstallTimestamp(), 1'700'000'000);
    // The text after << is evaluated only if the check fails. With no lines there would be no
    // lines[0] to read.
    EXPECT_EQ(log.lines.size(), 0u) << log.lines[0].text;
}

// Runs of the program with the same files, each in a process of its own.
TEST_F(StartTest, AnotherServerIsAskedAndToldAnew) {
    // This backend is gone at the end of the statement and only its address is kept. Each run
    // later opens a new one on the same port.
    const std::string url = FakeBackend().Url();
    // What servers hear of a player who is new to them: answers, ids, a test, a token, the installation,
    // and what is reported only once.
    const Names kNews = {"/v2/accept", "/consent/accept", "/qids/map",  "/id-mapping",
                         "/register",  "/get-auth-token", R"("e":"i")", "only once"};
    // Built just like the result of news: the parts in this order, each once and followed by a
    // space. A part sent twice would appear twice and fail the comparison.
    const std::string all = Engine::Text::Join(kNews, " ") + " ";
    // What of that is heard in a run with these servers.
    const auto news = [&](std::string servers) {
        // This file is the signal to begin. The one from the run before has to go first, or the
        // new process would not wait for its own servers.
        const std::string settings = folder / "settings.json";
        std::filesystem::remove(settings);
        Processes runs;
        const auto run = [&]() -> std::string {
            RunFramesUntil([&] { return std::filesystem::exists(settings); });
            // The same folder for all runs, so a run knows what earlier ones have already told.
            Engine::PreferenceStore::Instance().KeepIn(folder / "preferences");
            Engine::Device::Instance().locale = "de_DE";
            KGApp::Init({.kgAppId = "app",
                         .onABTestRegisterSuccessCallback = [](const ABTestInstanceData&) {},
                         .onABTestRegisterFailCallback = [](const ABTestErrorArgs&) {},
                         .onABTestExitTestCallback = [](const ABTestInstanceData&) {},
                         .onABTestBootFlowCompletedCallback = [] {},
                         .contextInitializer = std::make_shared<Sections>()});
            AnswerFirstQuestions();
            ServiceLocator::Instance().GetService<IQidService>().Get(nullptr, nullptr);
            ServiceLocator::Instance().GetService<IAnalyticsService>().PublishEvent(
                TrackEventRequest("", "only once", {}, true));
            // Counts idle frames in a row, and a busy one sets it back to 0: after 99 quiet frames
            // and one request it takes another 100. A single idle frame is not enough, because an
            // answer may lead to the next request.
            int quietFrames = 0;
            RunFramesUntil([&] { return (quietFrames = Engine::Http::IsBusy() ? 0 : quietFrames + 1) == 100; });
            return "";
        };
        runs.Run("run", run, [](const std::string&) {});
        // Only now, or a run would wait for ever for memory that a thread of the server was just taking as it began.
        FakeBackend backend(std::stoi(url.substr(url.rfind(':') + 1)));
        // Written once the backend exists, because this lets the waiting process go on.
        Engine::ReplaceFile(settings, R"({"servers":)" + servers + "}");
        // The process has to end before the requests are taken, or late ones would be missed.
        EXPECT_TRUE(runs.Finish());
        std::string heard;
        const auto requests = backend.TakeRequests();
        // Going through the parts on the outside gives the order of kNews, in whatever order the
        // requests came.
        for (const std::string& part : kNews) {
            for (const FakeBackend::Request& request : requests) {
                const bool isMeant = request.target.ends_with(part) || request.body.find(part) != part.npos;
                if (isMeant) heard += part + " ";
            }
        }
        return heard;
    };
    using Engine::Text::Replace;
    const std::string builtIn = Engine::ToJson(Servers::Get());
    const std::string real = Replace(builtIn, ZazaVediv::LocalBackend::kOrigin, url);
    // The order of these runs matters, since each builds on the files of the last. A new server
    // hears everything, and a slash added to the end of its address does not make it another one.
    // After a run with the built-in servers, the same server counts as new again.
    EXPECT_EQ(news(builtIn), "");
    EXPECT_EQ(news(real), all);
    EXPECT_EQ(news(Replace(real, R"(","secret")", R"(/","secret")")), "") << "it is the same one";
    EXPECT_EQ(news(builtIn), "");
    EXPECT_EQ(news(real), all);
}

// The event is raised as soon as the compliance service can be had, while its tier still has the
// task scheduler to start. The early answer must be kept and complete the start once.
TEST_F(StartTest, AnswersMayComeWhileTheServicesStillBoot) {
    ServiceLocator::Instance().GetServiceAsync<IComplianceService>(
        [](IComplianceService& compliance) { compliance.OnBootChecksCompleted.Raise({}); });
    ContextBuilder::Create().BeginContext("HBRLCoreComplianceService");
    KGApp::Init({.kgAppId = "app"});
    Loop::RunFrame();
    EXPECT_EQ(started->Taken().back(), "ITaskSchedulerService");  // there are no tests when nobody listens
    EXPECT_EQ(completed, 1);
    Loop::RunFrame();
    EXPECT_EQ(completed, 1);
    EXPECT_THROW(KGApp::AppId(), KGException);  // the section of analytics is missing, which ends no start
}

// The section exists but names an environment that does not work, so the analytics service is not
// there. Asking about the popup must then log the lost report and return false, not throw.
TEST_F(StartTest, WithoutAnalyticsReportsAreDropped) {
    ContextBuilder::Create().BeginContext("HBRLCoreComplianceService").EndContext().BeginContext("AnalyticsService");
    Context::GetInstance().PutData("AnalyticsService", "Environment", "no environment");
    KGApp::Init({.kgAppId = "app"});
    Loop::RunFrame();
    EXPECT_FALSE(ServiceLocator::Instance().HasService<IAnalyticsService>());
    EXPECT_FALSE(KGApp::ShouldShowAppleAppTrackingTransparencyPopup());  // which reports its answer
    EXPECT_TRUE(log.Contains("You cannot use this service, because it is not ready."));
}

// Init throws before a single service has started, and the questions asked afterwards find no app:
// the id throws and the timestamp is -1.
TEST_F(StartTest, AnAppNeedsAnId) {
    EXPECT_THROW(KGApp::Init({}), KGException);
    EXPECT_THROW(KGApp::AppId(), KGException);
    EXPECT_EQ(started->Taken(), Names{});
    EXPECT_EQ(KGApp::GetFirstInstallTimestamp(), -1);
}

TEST_F(StartTest, WithoutItsSectionThePrivacyServiceStopsTheStart) {
    KGApp::Init({.kgAppId = "app"});
    // Analytics otherwise starts in the first frame after Init, so its absence after ten means
    // that the start has stopped, not that it is slow.
    for (int i = 0; i < 10; ++i) Loop::RunFrame();
    EXPECT_TRUE(log.Contains("The context 'HBRLCoreComplianceService' is not defined."));
    EXPECT_FALSE(ServiceLocator::Instance().HasService<IAnalyticsService>());
    EXPECT_EQ(completed, 0);
}
