#pragma once

#include <memory>

#include "Engine/Core/Event.h"
#include "Framework/Core/IService.h"
#include "Framework/Services/Privacy/AppTrackingAuthorizationStatus.h"

namespace ZazaVediv::Framework {

class IHBRLAppleTrackingOnboardingViewController;
class IHBRLPersonalDataAccessService;

struct HBRLCoreComplianceServiceConts {
    static constexpr const char* SdkVersion = "4.5.1";
    static constexpr const char* OnBoardingDisplayedKey = "hbrl-compiance-att-onboarding-displayed-app-boot";
    static constexpr const char* ContextName = "HBRLCoreComplianceService";
    static constexpr const char* ContextIsMissing =
        "The context 'HBRLCoreComplianceService' is not defined. HBRLCoreCompliance will not be initialized.";
};

// Knows whether data that could identify the player may be used: ask here before touching any. The rest of the
// framework boots only once this service is ready.
class IHBRLCoreComplianceService : public IService {
  public:
    // Raised once; from then on everything below may be asked.
    Engine::Event<> OnServiceInitialized;
    // The player answered the platform's question about tracking, or changed the answer.
    Engine::Event<AppTrackingAuthorizationStatus> OnAppleAppTrackingTransparencyConsentChanged;

    // Whether the service has been started at all.
    virtual bool Initialized() const = 0;
    // nullptr before the service has started.
    virtual IHBRLPersonalDataAccessService* PersonalDataAccessService() const = 0;
    virtual bool IsIDFAAccessAuthorized() const = 0;
    // Whether the SDK that finds out where players come from may be loaded.
    bool IsAnalyticsMMPSDKLoadAuthorized() const { return IsAppleAppTrackingTransparencyConsentAuthorized(); }

    virtual bool IsAppleAppTrackingSupportedOnCurrentDevice() const = 0;
    // True also on platforms that do not ask.
    virtual bool IsAppleAppTrackingTransparencyConsentAuthorized() const = 0;
    virtual bool IsAppleAppTrackingTransparencyConsentDeniedOrRestricted() const = 0;
    virtual AppTrackingAuthorizationStatus AppleAppTrackingTransparencyUserConsentStatus() const = 0;
    // Whether our own popup was shown before the platform's, in an earlier run.
    virtual bool IsAppleAppTrackingTransparencyOnBoardingDisplayedOnAppStartBefore() const = 0;

    // These do nothing where the platform does not ask. The first is for the start and asks only players who have not
    // answered yet; the second also lets one who refused change his answer. The game's own popup is shown before the
    // question.
    using OnboardingPopup = std::shared_ptr<IHBRLAppleTrackingOnboardingViewController>;
    virtual void ShowAppleAppTrackingTransparencyPopup(const OnboardingPopup&) {}
    virtual void RequestUserConsentForAppleAppTrackingTransparency(const OnboardingPopup&) {}
    virtual void OpenAppleAppTrackingTransparencyPreferencesInSettings() {}
};

}  // namespace ZazaVediv::Framework
