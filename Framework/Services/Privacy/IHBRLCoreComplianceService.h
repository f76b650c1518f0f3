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

// The first word on privacy: everybody asks here before touching what could identify the player. The rest of the
// framework boots only once it is ready.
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

    // These do nothing where the platform does not ask. The first is for the start and takes any answer for good; the
    // second is for a player who wants to answer anew. A popup of the game's own goes before the question.
    using OnboardingPopup = std::shared_ptr<IHBRLAppleTrackingOnboardingViewController>;
    virtual void ShowAppleAppTrackingTransparencyPopup(const OnboardingPopup&) {}
    virtual void RequestUserConsentForAppleAppTrackingTransparency(const OnboardingPopup&) {}
    virtual void OpenAppleAppTrackingTransparencyPreferencesInSettings() {}
};

}  // namespace ZazaVediv::Framework
