#include <gtest/gtest.h>

#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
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
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Attribution/IHBRLAttributionService.h"
#include "Framework/Start/FrameworkServices.h"
#include "Framework/Start/KGApp.h"
#include "Framework/Start/KGAppConfig.h"
#include "LocalBackend/LocalBackend.h"
#include "Tests/Support/FirstQuestions.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace ZazaVediv::Framework;
using Engine::Loop;

namespace {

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
    void Write(const LogData& data) override {
        if (!data.message.ends_with("is started!")) return;
        const std::string name = data.args[0].ToText();
        names.push_back(name.substr(name.rfind('.') + 1));
    }
    std::vector<std::string> Taken() { return std::exchange(names, {}); }
    std::vector<std::string> names;
};

class StartTest : public testing::Test {
  protected:
    StartTest() {
        Loop::Reset();
        Engine::Folders::KeepAllIn(folder.Path());
        ZazaVediv::LocalBackend::Start();
        Logger::Of<ServiceLocator>().SetLevel(LogLevel::Info);
        Logger::Of<ServiceLocator>().SetAppender(started);
        KGApp::OnInitCompleted.Subscribe(nullptr, [this] { ++completed; }).Keep();
    }

    const TemporaryFolder folder;
    const std::shared_ptr<Started> started = std::make_shared<Started>();
    int completed = 0;
    const LogWatch log;
};

using Names = std::vector<std::string>;

}  // namespace

PROCESS_EACH(StartTest);

TEST_F(StartTest, TheTiersBootOneAfterTheOther) {
    int flows = 0;
    KGApp::Init({.kgAppId = "app",
                 .onABTestRegisterSuccessCallback = [](const ABTestInstanceData&) {},
                 .onABTestRegisterFailCallback = [](const ABTestErrorArgs&) {},
                 .onABTestExitTestCallback = [](const ABTestInstanceData&) {},
                 .onABTestBootFlowCompletedCallback = [&] { ++flows; },
                 .contextInitializer = std::make_shared<Sections>()});
    EXPECT_EQ(started->Taken(), (Names{"IPersistencyService", "IUserService", "IHBRLAppleAppTrackingComplianceService",
                                       "IHBRLPersonalDataAccessService", "IHBRLCoreComplianceService"}));

    // The engine has to start the script that asks about tracking before anything else boots.
    Loop::RunFrame();
    EXPECT_EQ(started->Taken(), (Names{"IAnalyticsService", "EngineComplianceListenerService",
                                       "IHBRLAttributionService", "IQApiService", "IQidService", "IQX7ProxyService",
                                       "IInstrumentsService", "IComplianceService", "ITaskSchedulerService"}));
    EXPECT_FALSE(KGApp::Initialized());

    AnswerFirstQuestions();
    EXPECT_EQ(started->Taken(), Names{"IABTestService"});
    EXPECT_TRUE(KGApp::Initialized());
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(flows, 0);  // the servers are still being asked
    for (int i = 0; i < 10; ++i) Loop::RunFrame();
    EXPECT_EQ(flows, 1);

    ServiceLocator::Instance().GetService<IComplianceService>().OnBootChecksCompleted.Raise({});
    EXPECT_EQ(started->Taken(), Names{});
    EXPECT_EQ(completed, 1);

    EXPECT_EQ(KGApp::AppId(), "the game's own");
    EXPECT_EQ(ApplicationInfo::ApplicationId(), "app");
    EXPECT_EQ(KGApp::RunMode(), Mode::Production);
    EXPECT_TRUE(KGApp::IsFirstInstallSession());
    EXPECT_GT(KGApp::GetFirstInstallTimestamp(), 1'700'000'000);
    EXPECT_EQ(log.lines.size(), 0u) << log.lines[0].text;
}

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

TEST_F(StartTest, WithoutAnalyticsReportsAreDropped) {
    ContextBuilder::Create().BeginContext("HBRLCoreComplianceService").EndContext().BeginContext("AnalyticsService");
    Context::GetInstance().PutData("AnalyticsService", "Environment", "no environment");
    KGApp::Init({.kgAppId = "app"});
    Loop::RunFrame();
    EXPECT_FALSE(ServiceLocator::Instance().HasService<IAnalyticsService>());
    EXPECT_FALSE(KGApp::ShouldShowAppleAppTrackingTransparencyPopup());  // which reports its answer
    EXPECT_TRUE(log.Contains("You cannot use this service, because it is not ready."));
}

TEST_F(StartTest, AnAppNeedsAnId) {
    EXPECT_THROW(KGApp::Init({}), KGException);
    EXPECT_THROW(KGApp::AppId(), KGException);
    EXPECT_EQ(started->Taken(), Names{});
    EXPECT_EQ(KGApp::GetFirstInstallTimestamp(), -1);
}

TEST_F(StartTest, WithoutItsSectionThePrivacyServiceStopsTheStart) {
    KGApp::Init({.kgAppId = "app"});
    for (int i = 0; i < 10; ++i) Loop::RunFrame();
    EXPECT_TRUE(log.Contains("The context 'HBRLCoreComplianceService' is not defined."));
    EXPECT_FALSE(ServiceLocator::Instance().HasService<IAnalyticsService>());
    EXPECT_EQ(completed, 0);
}
