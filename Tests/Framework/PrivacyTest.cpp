#include <gtest/gtest.h>

#include "Engine/Core/EnumNames.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/DeviceIdentity.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/Errors/KGException.h"
#include "Framework/Core/EventDispatcher.h"
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Framework/Services/Privacy/AppTrackingPrompt.h"
#include "Framework/Services/Privacy/HBRLAppleAppTrackingComplianceService.h"
#include "Framework/Services/Privacy/HBRLCoreComplianceAnalyticsHelper.h"
#include "Framework/Services/Privacy/HBRLCoreComplianceService.h"
#include "Framework/Services/Privacy/IAppTrackingTransparencyScript.h"
#include "Framework/Services/Privacy/IHBRLPersonalDataAccessService.h"
#include "Framework/Services/Privacy/OnboardingPopup.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"

using namespace ZazaVediv::Framework;
using Engine::DeviceIdentity;
using Engine::Loop;

namespace {

// Starts each test with a device whose ids are all known and loaded; a test changes what it needs
// before Boot or after it.
class PrivacyTest : public testing::Test {
  protected:
    PrivacyTest() {
        Loop::Reset();
        DeviceIdentity::Instance() = {.deviceId = "device",
                                      .advertisingId = "advertising",
                                      .limitsAdTracking = false,
                                      .appSetLoading = DeviceIdentity::Loading::Loaded,
                                      .appSetId = "maker"};
    }
    void Boot() {
        // Subscribed before the services load, so an event raised during the loading is counted
        // too. A counter instead of a flag shows an event that comes twice.
        service->OnServiceInitialized.Subscribe(nullptr, [this] { ++ready; }).Keep();
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IPersistencyService>(std::make_shared<PersistencyService>())
                                                    .Add<IHBRLCoreComplianceService>(service));
    }

    const std::shared_ptr<HBRLCoreComplianceService> service = std::make_shared<HBRLCoreComplianceService>();
    int ready = 0;
    const LogWatch log;
};

}  // namespace

PROCESS_EACH(PrivacyTest);

TEST_F(PrivacyTest, IsReadyOnceBothItsServicesAre) {
    DeviceIdentity::Instance().appSetLoading = DeviceIdentity::Loading::InProgress;
    ContextBuilder::Create().BeginContext("HBRLCoreComplianceService");
    Boot();
    // Initialized and the event are two different signals: this is true already, while
    // OnServiceInitialized waits for the app set id to finish loading.
    EXPECT_TRUE(service->Initialized());
    for (int i = 0; i < 9; ++i) Loop::RunFrame();
    EXPECT_EQ(ready, 0);
    DeviceIdentity::Instance().appSetLoading = DeviceIdentity::Loading::Failed;  // counts as an end, too
    for (int i = 0; i < 9; ++i) Loop::RunFrame();
    // Exactly one over nine frames: readiness is told once, not in each frame after the loading
    // ended.
    EXPECT_EQ(ready, 1);

    // Nobody asks about tracking here, so it is allowed.
    EXPECT_FALSE(service->IsAppleAppTrackingSupportedOnCurrentDevice());
    EXPECT_TRUE(service->IsAnalyticsMMPSDKLoadAuthorized());
    EXPECT_TRUE(service->IsIDFAAccessAuthorized());
    EXPECT_FALSE(service->IsAppleAppTrackingTransparencyConsentDeniedOrRestricted());
    // Authorized does not mean that somebody consented. The status stays NotDetermined, so code
    // that looks at it alone would come to another result than the calls above.
    EXPECT_EQ(service->AppleAppTrackingTransparencyUserConsentStatus(), AppTrackingAuthorizationStatus::NotDetermined);
}

TEST_F(PrivacyTest, GivesOutTheIdsThatThePlayerAllows) {
    ContextBuilder::Create().BeginContext("HBRLCoreComplianceService");
    Boot();
    // These links are taken once and used to the end of the test. They look the id up at each
    // call, so later changes of the device show through them.
    const DataAccessLinks ids = service->PersonalDataAccessService()->DataLinks();
    EXPECT_EQ(ids.DeviceId(), "device");
    EXPECT_EQ(ids.PlatformAdvertisingId(), "advertising");
    EXPECT_EQ(ids.PlatformVendorId(), "maker");
    DeviceIdentity::Instance().limitsAdTracking = true;
    EXPECT_EQ(ids.PlatformAdvertisingId(), "");
    // An id held back because of the player's setting is no error and leaves nothing in the log.
    EXPECT_TRUE(log.lines.empty());

    DeviceIdentity::Instance() = {};
    EXPECT_EQ(ids.DeviceId(), std::nullopt);
    EXPECT_EQ(ids.PlatformVendorId(), std::nullopt);
    // An id that is missing is another matter: each of the two lookups gives nullopt and logs one
    // error.
    EXPECT_EQ(log.Count(Engine::Log::Channel::Error), 2);

    auto& access = *service->PersonalDataAccessService();
    access.AddDataAccessProvider({"device-id", [] { return "another"; }});
    access.AddDataAccessProvider({"hat", [] { return "red"; }});
    // The name is taken already, so the new provider does not replace the old one. The old one
    // finds no device id now; had it been replaced, this would be "another".
    EXPECT_EQ(access.GetData("device-id"), std::nullopt);
    EXPECT_EQ(access.GetData("hat"), "red");
    access.RemoveDataAccessProvider("hat");
    EXPECT_FALSE(access.HasDataAccessProvider("hat"));
}

TEST_F(PrivacyTest, TheDevicesOwnIdMayStandForTheMakers) {
    ContextBuilder::Create()
        .BeginContext("HBRLCoreComplianceService")
        .PutData("UseAppSetIDForVendorID", false)
        .PutData("disable-compliance-appleatt", true);
    Boot();
    // With the switch off the vendor id is the device id, "device", though the app set id "maker"
    // is loaded and at hand.
    EXPECT_EQ(service->PersonalDataAccessService()->DataLinks().PlatformVendorId(), "device");
    Loop::RunFrame();
    // Readiness must not hang on the tracking service when that is disabled; one frame is enough
    // here.
    EXPECT_EQ(ready, 1);
}

namespace {

// A platform whose question pauses the game, and a player who answers as the test says.
struct Asking : EmptyAppTrackingTransparencyScript {
    // Static because the service makes the script itself through AddScript, and the test has no
    // object to set beforehand. The values outlive a case, so each one sets them anew.
    static inline AppTrackingAuthorizationStatus status, answer;
    static inline int settingsOpened;

    bool IsSupported() const override { return true; }
    AppTrackingAuthorizationStatus TrackingAuthorizationStatus() const override { return status; }
    void RequestTrackingAuthorization(Engine::Callback<void(AppTrackingAuthorizationStatus)> callback) override {
        // The notices surround the answer, so whoever waits for Resume after a trip to the
        // settings hears one from the question as well and must not take it for the player's
        // return.
        AppLifeCycleManager::Broadcast(LifeCycleNotice::Pause);
        // The status changes before the callback runs, so code that asks for it inside the
        // callback sees the new answer.
        callback(status = answer);
        AppLifeCycleManager::Broadcast(LifeCycleNotice::Resume);
    }
    void OpenTrackingPreferences() override { ++settingsOpened; }
};
// The real service with one thing exchanged: the script it puts on its scene object.
struct Tracking : HBRLAppleAppTrackingComplianceService {
    using HBRLAppleAppTrackingComplianceService::HBRLAppleAppTrackingComplianceService;
    IAppTrackingTransparencyScript& AddScript(Engine::SceneObject& object) const override {
        return object.AddComponent<Asking>();
    }
};

}  // namespace

TEST_F(PrivacyTest, WhereThePlatformAsksItsAnswerCounts) {
    Asking::status = AppTrackingAuthorizationStatus::Denied;
    Tracking enabled(true), disabled(false);
    enabled.Start();
    disabled.Start();
    EXPECT_THROW(enabled.TrackingAuthorizationStatus(), Engine::InvalidOperation);  // the engine has not started it
    // A disabled service does not ask the platform: it says NotDetermined although the script
    // would say Denied, and it does not throw before the first frame.
    EXPECT_EQ(disabled.TrackingAuthorizationStatus(), AppTrackingAuthorizationStatus::NotDetermined);
    Loop::RunFrame();
    EXPECT_TRUE(enabled.IsInitialized());
    EXPECT_EQ(enabled.TrackingAuthorizationStatus(), AppTrackingAuthorizationStatus::Denied);
}

TEST_F(PrivacyTest, ThePlatformsQuestionTakesItsRoad) {
    using enum AppTrackingAuthorizationStatus;
    using Answer = HBRLAppleTrackingOnboardingStatus;
    // Shows nothing, since the test presses the buttons by raising OnComplete. Endings are
    // appended, so a popup disposed of twice would show in the text.
    struct Popup : HBRLAbstractAppleTrackingOnboardingViewController {
        using HBRLAbstractAppleTrackingOnboardingViewController::HBRLAbstractAppleTrackingOnboardingViewController;
        std::string ends;
        void _Show() override {}
        void Dispose(bool popupRequested, AppTrackingAuthorizationStatus status) override {
            ends += (popupRequested ? "asked " : "not asked ") + Engine::EnumName(status);
        }
    };
    // The fields before and after are the platform's status at the start and after the player's
    // choice, end is what the popup was disposed with, and told is what onAnswer heard. In
    // "changes the answer" Denied leads to the settings, the status becomes Authorized there, and
    // the return ends the popup as "not asked Authorized" and tells "Authorized ". In "looks and
    // leaves it" the status is the same on return, so the popup ends but nothing is told.
    const struct {
        const char* name;
        AppTrackingAuthorizationStatus before, after;
        bool again;  // the player wants to answer anew
        Answer answer;
        const char* end;
        const char* told;
        int settingsOpened;
    } cases[] = {
        {"asked", NotDetermined, Authorized, false, Answer::Ok, "asked Authorized", "Authorized ", 0},
        {"would rather not", NotDetermined, Denied, false, Answer::Cancel, "not asked NotDetermined", "NotDetermined ",
         0},
        {"answered long ago", Denied, Denied, false, Answer::Ok, "", "Denied ", 0},
        {"changes the answer", Denied, Authorized, true, Answer::Ok, "not asked Authorized", "Authorized ", 1},
        {"looks and leaves it", Denied, Denied, true, Answer::Ok, "not asked Denied", "", 1},
        {"allowed long ago", Authorized, Authorized, true, Answer::Ok, "not asked Authorized", "", 0},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        Asking::status = each.before;
        Asking::answer = each.after;
        Asking::settingsOpened = 0;
        Tracking tracking(true);
        tracking.Start();
        // The script starts with this frame; before it, asking for the status throws.
        Loop::RunFrame();
        Engine::Event<AppTrackingAuthorizationStatus> onAnswer;
        std::string told;
        onAnswer.Subscribe(nullptr, [&](auto status) { told += Engine::EnumName(status) + " "; }).Keep();
        AppTrackingPrompt prompt(tracking, onAnswer);
        const auto popup = std::make_shared<Popup>("start");
        if (each.again) prompt.AskAgain(popup);
        else prompt.AskOnce(popup);
        // A popup is open in four of the six cases. After "answered long ago" AskOnce never opens
        // it, and for "allowed long ago" AskAgain ends it at once, so there is no button to press.
        if (each.before != Authorized && *each.end) {
            EXPECT_THROW(prompt.AskAgain(popup), KGException) << "while a popup is open";
            popup->OnComplete.Raise(each.answer);
        }
        // Every case goes through this pause and return. The status changes between the notices,
        // as the prompt reads it on Resume; where no settings were opened, the return must add
        // nothing to ends or told.
        AppLifeCycleManager::Broadcast(LifeCycleNotice::Pause);
        if (each.settingsOpened) Asking::status = each.after;
        AppLifeCycleManager::Broadcast(LifeCycleNotice::Resume);
        EXPECT_EQ(popup->ends, each.end);
        EXPECT_EQ(told, each.told);
        EXPECT_EQ(Asking::settingsOpened, each.settingsOpened);
    }
}

TEST_F(PrivacyTest, StepsOfTheQuestionTravelAsFrameworkEvents) {
    std::string heard;
    EventDispatcher::AddEventListener("analytics_event_track", [&](const std::string&, const EventPayload& payload) {
        // The pairs are joined in the payload's own order, so the comparison below fixes the order
        // of the keys too. Each value has to be readable as a string.
        for (const auto& [key, value] : payload) heard += key + "=" + value.Get<std::string>() + " ";
    });
    HBRLCoreComplianceAnalyticsHelper::TrackATTFunnelPopupShowStepNotShownEvent(
        "not_supported", AppTrackingAuthorizationStatus::NotDetermined, "app_start");
    // The status travels in lower case, "notdetermined", unlike the enum's own name.
    EXPECT_EQ(heard,
              "event_name=att_funnel step=att_popup_show status=not_shown reason=not_supported "
              "att_status=notdetermined source=app_start ");
}
