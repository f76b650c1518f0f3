/*
 * Boots the framework in four tiers and answers the game's questions about it. Init stores the
 * configuration, writes the core sections and loads tier 1; from there two gates decide when to go
 * on. ContinueWithTier2 needs tier 1 loaded and the core compliance service ready, and then loads
 * tiers 2 and 3. ContinueWithTier4 needs tier 3 loaded and the boot checks completed, and then
 * loads tier 4 and raises OnInitCompleted. The flags behind the gates live in one state shared by
 * the whole file, and each gate is tried from both sides, since either condition may be met last.
 */
#include "Framework/Start/KGApp.h"

#include "Framework/Core/Context.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/Errors/KGErrorRepository.h"
#include "Framework/Core/Errors/KGExceptionHelper.h"
#include "Framework/Core/EventDispatcher.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Core/Threading/EnginePlatformBroadcaster.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Attribution/IHBRLAttributionService.h"
#include "Framework/Services/Privacy/HBRLCoreComplianceAnalyticsHelper.h"
#include "Framework/Services/Privacy/IHBRLCoreComplianceService.h"
#include "Framework/Start/FrameworkServices.h"
#include "Framework/Start/KGAppConfig.h"

namespace ZazaVediv::Framework {
namespace {

// WriteCoreSections writes under these names and AppId and RunMode read under them, so both sides
// have to change together.
constexpr const char* kAppSection = "ctx/coreapp";
constexpr const char* kAppId = "kgappid";
constexpr const char* kRunMode = "apprunmode";

// The configuration is kept here because the later tiers, and the question about the tracking
// popup, may need it after Init has returned.
struct AppState {
    KGAppConfig config;
    bool configured = false;  // the sections that everybody needs are written
    bool initialized = false;
    // Both open tier 2, in whatever order they come.
    bool tier1Loaded = false;
    bool corePrivacyReady = false;
    // Both open tier 4. The player may still be answering questions after all else is done.
    bool tier3Loaded = false;
    bool bootChecksCompleted = false;
};
AppState state;

ServiceLocator& Locator() { return ServiceLocator::Instance(); }

void RunContextInitializer(IContextInitializer* initializer) {
    if (!initializer) return Logger::Of<KGApp>().Debug("ContextInitializer is not provided in KGAppConfig.");
    Logger::Of<KGApp>().Debug("ContextInitializer is provided in KGAppConfig. Trying to initialize...");
    // A failing initializer does not stop the boot: what derives from std::exception is logged and
    // Init goes on. Anything else that is thrown leaves Init.
    try {
        initializer->Initialize();
        Logger::Of<KGApp>().Debug("ContextInitializer execution is success.");
    } catch (const std::exception& exception) {
        Logger::Of<KGApp>().Error(
            std::string("ContextInitializer initializing has been failed with an exception: ") + exception.what(),
            exception);
    }
}

void WriteCoreSections(const std::string& appId) {
    ContextBuilder::Create()
        .BeginContext("ctx/common")
        .PutData("appid", appId)
        .EndContext()
        .BeginContext(kAppSection)
        .PutData(kAppId, appId)
        .PutData(kRunMode, ApplicationInfo::RunMode());
}

// Parts of the framework that boot before analytics report through this event.
void TrackFrameworkEvent(IAnalyticsService& analytics, const EventPayload& payload) {
    std::string eventName;
    EventData eventData;
    for (const auto& [key, value] : payload) {
        // A value that is not a string keeps its key but goes on as nullopt. The name stays among
        // the data as well: {event_name: "start", count: 3} is tracked as "start" with event_name
        // = "start" and count without a value.
        const std::string* text = value.As<std::string>();
        eventData.emplace_back(key, text ? std::optional(*text) : std::nullopt);
        if (key == "event_name" && text) eventName = *text;
    }
    // An event whose name is missing, empty or not a string is dropped silently.
    if (!eventName.empty()) analytics.TrackEvent(eventName, eventData);
}

void ContinueWithTier2();
void ContinueWithTier4();
void LoadTier2();
void LoadTier3();
void LoadTier4();

void LoadTier1() {
    Logger::Of<KGApp>().Info("Loading Tier 1 core services...");
    const ServiceBatch services = FrameworkServices(1, state.config);
    // Subscribed before LoadServices, so that an event raised during loading is not missed. In
    // that case ContinueWithTier2 finds tier1Loaded still false and returns, and the call at the
    // end of this function gets through instead.
    services.Get<IHBRLCoreComplianceService>()
        .OnServiceInitialized
        .Subscribe(nullptr,
                   [] {
                       state.corePrivacyReady = true;
                       Logger::Of<KGApp>().Info(
                           "=== HBRLCoreComplianceService.OnInitialized received... call ContinueWithTier2");
                       ContinueWithTier2();
                   })
        .Keep();
    Locator().LoadServices(services);
    Logger::Of<KGApp>().Info("Completed loading Tier 1 core services...");
    state.tier1Loaded = true;
    ContinueWithTier2();
}

void ContinueWithTier2() {
    Logger::Of<KGApp>().Info(
        "=== CheckAndContinueLoadingTier2Services: [_flagTier1ServiceLoadCompleted:{0}]"
        "[_coreComplianceServiceLoadCompleted:{1}]",
        state.tier1Loaded, state.corePrivacyReady);
    // With tier1Loaded true and corePrivacyReady false, for example, nothing happens yet; the
    // event's handler then sets the second flag and calls again.
    if (!state.tier1Loaded || !state.corePrivacyReady) return;
    LoadTier2();
    LoadTier3();
    // Boot checks that completed inside LoadTier3 were turned away, because tier3Loaded is set
    // only after LoadServices. This call lets them through.
    ContinueWithTier4();
}

void LoadTier2() {
    Logger::Of<KGApp>().Info("Loading Tier 2 core services...");
    const ServiceBatch services = FrameworkServices(2, state.config);
    Locator().LoadServices(services);
    Logger::Of<KGApp>().Info("Completed starting Tier 2 core services...");
    // The locator would throw if analytics did not boot, and so fail whoever reports something.
    EventDispatcher::AddEventListener("analytics_event_track",
                                      [services](const std::string&, const EventPayload& payload) {
                                          // The lambda owns a copy of the batch, since it is
                                          // called after LoadTier2 has returned.
                                          TrackFrameworkEvent(services.Get<IAnalyticsService>(), payload);
                                      });
}

void LoadTier3() {
    Logger::Of<KGApp>().Info("Loading Tier 3 core services...");
    const ServiceBatch services = FrameworkServices(3, state.config);
    // The subscription has to precede LoadServices here too, as the checks may complete while the
    // tier loads.
    services.Get<IComplianceService>()
        .OnBootChecksCompleted
        .Subscribe(nullptr,
                   [](const ComplianceEventArgs&) {
                       state.bootChecksCompleted = true;
                       Logger::Of<KGApp>().Info(
                           "Game running on a non-iOS Device. Do not check if Apple AppTracking supported on current "
                           "device, continue execution.");
                       ContinueWithTier4();
                   })
        .Keep();
    Locator().LoadServices(services);
    state.tier3Loaded = true;
    Logger::Of<KGApp>().Debug("Waiting loading Tier 3 core services for Compliance boot event...");
}

void ContinueWithTier4() {
    if (!state.tier3Loaded || !state.bootChecksCompleted) return;
    Logger::Of<KGApp>().Info("Completed starting Tier 3 core services...");
    Logger::Of<KGApp>().Debug("Compliance Service boot complete event received... Continuing to initialize...");
    // Cleared before LoadTier4, so that a report arriving during the load is stopped by the check
    // above. A later one sets bootChecksCompleted again, but tier3Loaded stays false and the gate
    // remains shut.
    state.tier3Loaded = state.bootChecksCompleted = false;  // once is enough, though the checks may report again
    LoadTier4();
    // Set before the event is raised: a listener that asks Initialized gets true, and one that
    // calls Init again is turned away.
    state.initialized = true;
    Logger::Of<KGApp>().Debug(
        "Starting initialization ZazaVediv Core App ended successfully! =============================");
    KGApp::OnInitCompleted.Raise();
}

void LoadTier4() {
    Logger::Of<KGApp>().Info("Loading Tier 4 core services...");
    const ServiceBatch services = FrameworkServices(4, state.config);
    // Taken from the batch, because the locator receives this tier only further down. Subscribing
    // first lets the game hear what happens while the tests boot.
    auto& tests = services.Get<IABTestService>();
    // Generic, as the events carry different arguments. A callback that the game left empty is not
    // subscribed.
    const auto subscribe = [](auto& event, const auto& callback) {
        if (callback) event.Subscribe(nullptr, callback).Keep();
    };
    subscribe(tests.OnRegisterTestSuccess, state.config.onABTestRegisterSuccessCallback);
    subscribe(tests.OnRegisterTestFail, state.config.onABTestRegisterFailCallback);
    subscribe(tests.OnExitTest, state.config.onABTestExitTestCallback);
    subscribe(tests.OnBootFlowCompleted, state.config.onABTestBootFlowCompletedCallback);
    Locator().LoadServices(services);
    Logger::Of<KGApp>().Info("Completed starting Tier 4 core services...");
}

void CheckConfigured(const char* key) {
    if (state.configured) return;
    throw KGExceptionHelper::CreateException(KGCoreErrors::ServiceParametersAreNotSetInContext, typeid(KGApp), key);
}

}  // namespace

void KGApp::Init(KGAppConfig appConfig) {
    if (state.initialized) {
        return Log().Debug("ZazaVediv Core App already initialized, skipping init this request!!!");
    }
    Log().Debug("Starting initialization ZazaVediv Core App =================================================");
    EnginePlatformBroadcaster::Initialize();
    // From here on appConfig is moved from, so the rest of Init reads state.config.
    state.config = std::move(appConfig);
    // Has to run before the look at the context below, which may depend on what the initializer
    // writes.
    RunContextInitializer(state.config.contextInitializer.get());
    Log().Info("Starting KGErrorRepository...");
    KGErrorRepository::Start();
    // An empty id ends the boot before any service is made. Since initialized is still false, a
    // later Init is not turned away.
    if (state.config.kgAppId.empty()) {
        throw KGExceptionHelper::CreateException(KGCoreErrors::SdkNotConfiguredProperlyToRun, typeid(KGApp),
                                                 Engine::Text::TypeName(typeid(KGApp).name()));
    }
    Log().Info("Creating CoreApp context.");
    WriteCoreSections(state.config.kgAppId);
    // The presence of the AnalyticsService section, which WriteCoreSections does not write, stands
    // for the whole configuration. Without it the boot still goes on, but AppId and RunMode throw
    // in CheckConfigured.
    state.configured = Context::GetInstance().HasContext("AnalyticsService");
    Log().Info("Starting core frameworks... [{0}]", state.configured);
    LoadTier1();
}

bool KGApp::Initialized() { return state.initialized; }

std::string KGApp::AppId() {
    CheckConfigured("CoreAppConsts.Context.KEY__KG_APP_ID");
    const std::string* id = Context::GetInstance().GetData(kAppSection, kAppId).As<std::string>();
    // An id that is missing or not a string gives an empty string, not an exception.
    return id ? *id : "";
}

Mode KGApp::RunMode() {
    CheckConfigured("CoreAppConsts.Context.KEY__APP_RUN_MODE");
    // Debug is the answer when Read finds no mode.
    return Context::GetInstance().Read<Mode>(kAppSection, kRunMode).value_or(Mode::Debug);
}

bool KGApp::IsFirstInstallSession() {
    // HasService comes first, so that before tier 3 has booted the answer is false and GetService
    // is not called.
    return Locator().HasService<IHBRLAttributionService>() &&
           Locator().GetService<IHBRLAttributionService>().IsFirstInstallSession();
}

int64_t KGApp::GetFirstInstallTimestamp() {
    return Locator().HasService<IHBRLAttributionService>()
               ? Locator().GetService<IHBRLAttributionService>().GetFirstInstallTimestamp()
               : -1;
}

// More than a question: each call reports a query event, and a second event with the reason when
// the popup is not to be shown. It asks the locator without HasService, so tier 1 has to be
// loaded.
bool KGApp::ShouldShowAppleAppTrackingTransparencyPopup() {
    using Report = HBRLCoreComplianceAnalyticsHelper;
    const auto& privacy = Locator().GetService<IHBRLCoreComplianceService>();
    const bool isSupported = privacy.IsAppleAppTrackingSupportedOnCurrentDevice();
    const bool isAuthorized = privacy.IsAppleAppTrackingTransparencyConsentAuthorized();
    const bool hasResponded = isAuthorized || privacy.IsAppleAppTrackingTransparencyConsentDeniedOrRestricted();
    // False only if the game has its own popup, that popup was displayed before, and the
    // configuration does not want it at each start.
    const bool isDueAgain = !state.config.appleTrackingOnboardingViewController ||
                            !privacy.IsAppleAppTrackingTransparencyOnBoardingDisplayedOnAppStartBefore() ||
                            state.config.displayAppleTrackingOnboardingViewControllerOnEachStartIfNotResponded;
    const bool shouldShow = isSupported && !hasResponded && isDueAgain;
    Log().Info(
        "=== Checking parameters for ShouldShowAppleAppTrackingTransparencyPopup call (shouldShow: {0}, isSupported: "
        "{1}, hasResponded: {2})",
        shouldShow, isSupported, hasResponded);
    Report::TrackATTFunnelStepPopupQueryEvent(isAuthorized, isSupported, isSupported);
    if (!shouldShow) {
        // The first reason that fits is reported. "unknown" is left for a supported device without
        // an answer where isDueAgain is false: the game's popup was shown before and is not to be
        // repeated.
        Report::TrackATTFunnelPopupShowStepNotShownEvent(!isSupported   ? "not_supported"
                                                         : hasResponded ? "responded_before"
                                                                        : "unknown",
                                                         privacy.AppleAppTrackingTransparencyUserConsentStatus(),
                                                         "app_start");
    }
    return shouldShow;
}

}  // namespace ZazaVediv::Framework
