#include <gtest/gtest.h>

#include "Engine/Loop/Loop.h"
#include "Engine/Platform/DeviceIdentity.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/EventDispatcher.h"
#include "Framework/Core/Privacy/HBRLAppleAppTrackingComplianceService.h"
#include "Framework/Core/Privacy/HBRLCoreComplianceAnalyticsHelper.h"
#include "Framework/Core/Privacy/HBRLCoreComplianceService.h"
#include "Framework/Core/Privacy/IAppTrackingTransparencyScript.h"
#include "Framework/Core/Privacy/IHBRLPersonalDataAccessService.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Tests/Support/LogWatch.h"

using namespace ZazaVediv::Framework;
using Engine::DeviceIdentity;
using Engine::Loop;

namespace {

class PrivacyTest : public testing::Test {
  protected:
    PrivacyTest() {
        Loop::Reset();
        DeviceIdentity::Current() = {.deviceId = "device",
                                     .advertisingId = "advertising",
                                     .limitsAdTracking = false,
                                     .appSetLoading = DeviceIdentity::Loading::Loaded,
                                     .appSetId = "maker"};
    }
    void Boot() {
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

TEST_F(PrivacyTest, IsReadyOnceBothItsServicesAre) {
    DeviceIdentity::Current().appSetLoading = DeviceIdentity::Loading::InProgress;
    ContextBuilder::Create().BeginContext("HBRLCoreComplianceService");
    Boot();
    EXPECT_TRUE(service->Initialized());
    for (int i = 0; i < 9; ++i) Loop::RunFrame();
    EXPECT_EQ(ready, 0);
    DeviceIdentity::Current().appSetLoading = DeviceIdentity::Loading::Failed;  // counts as an end, too
    for (int i = 0; i < 9; ++i) Loop::RunFrame();
    EXPECT_EQ(ready, 1);

    // Nobody asks about tracking here, so it is allowed.
    EXPECT_FALSE(service->IsAppleAppTrackingSupportedOnCurrentDevice());
    EXPECT_TRUE(service->IsAnalyticsMMPSDKLoadAuthorized());
    EXPECT_TRUE(service->IsIDFAAccessAuthorized());
    EXPECT_FALSE(service->IsAppleAppTrackingTransparencyConsentDeniedOrRestricted());
    EXPECT_EQ(service->AppleAppTrackingTransparencyUserConsentStatus(), AppTrackingAuthorizationStatus::NotDetermined);
}

TEST_F(PrivacyTest, GivesOutTheIdsThatThePlayerAllows) {
    ContextBuilder::Create().BeginContext("HBRLCoreComplianceService");
    Boot();
    const DataAccessLinks ids = service->PersonalDataAccessService()->DataLinks();
    EXPECT_EQ(ids.DeviceId(), "device");
    EXPECT_EQ(ids.PlatformAdvertisingId(), "advertising");
    EXPECT_EQ(ids.PlatformVendorId(), "maker");
    DeviceIdentity::Current().limitsAdTracking = true;
    EXPECT_EQ(ids.PlatformAdvertisingId(), "");
    EXPECT_TRUE(log.lines.empty());

    DeviceIdentity::Current() = {};
    EXPECT_EQ(ids.DeviceId(), std::nullopt);
    EXPECT_EQ(ids.PlatformVendorId(), std::nullopt);
    EXPECT_EQ(log.Count(Engine::Log::Channel::Error), 2);

    auto& access = *service->PersonalDataAccessService();
    access.AddDataAccessProvider({"device-id", [] { return "another"; }});
    access.AddDataAccessProvider({"hat", [] { return "red"; }});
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
    EXPECT_EQ(service->PersonalDataAccessService()->DataLinks().PlatformVendorId(), "device");
    Loop::RunFrame();
    EXPECT_EQ(ready, 1);
}

TEST_F(PrivacyTest, WhereThePlatformAsksItsAnswerCounts) {
    struct Asking : EmptyAppTrackingTransparencyScript {
        bool IsSupported() const override { return true; }
        AppTrackingAuthorizationStatus TrackingAuthorizationStatus() const override {
            return AppTrackingAuthorizationStatus::Denied;
        }
    };
    struct Tracking : HBRLAppleAppTrackingComplianceService {
        using HBRLAppleAppTrackingComplianceService::HBRLAppleAppTrackingComplianceService;
        IAppTrackingTransparencyScript& AddScript(Engine::SceneObject& object) const override {
            return object.AddComponent<Asking>();
        }
    };
    Tracking enabled(true), disabled(false);
    enabled.Start();
    disabled.Start();
    EXPECT_THROW(enabled.TrackingAuthorizationStatus(), Engine::InvalidOperation);  // the engine has not started it
    EXPECT_EQ(disabled.TrackingAuthorizationStatus(), AppTrackingAuthorizationStatus::NotDetermined);
    Loop::RunFrame();
    EXPECT_TRUE(enabled.IsInitialized());
    EXPECT_EQ(enabled.TrackingAuthorizationStatus(), AppTrackingAuthorizationStatus::Denied);
}

TEST_F(PrivacyTest, StepsOfTheQuestionTravelAsFrameworkEvents) {
    std::string heard;
    EventDispatcher::AddEventListener("analytics_event_track", [&](const std::string&, const EventPayload& payload) {
        for (const auto& [key, value] : payload) heard += key + "=" + value.Get<std::string>() + " ";
    });
    HBRLCoreComplianceAnalyticsHelper::TrackATTFunnelPopupShowStepNotShownEvent(
        "not_supported", AppTrackingAuthorizationStatus::NotDetermined, "app_start");
    EXPECT_EQ(heard,
              "event_name=att_funnel step=att_popup_show status=not_shown reason=not_supported "
              "att_status=notdetermined source=app_start ");
}
