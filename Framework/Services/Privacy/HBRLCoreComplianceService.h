/*
 * Answers questions about the player's tracking consent and holds the prompt that asks for it. The
 * two services behind the answers are reached through plain pointers, null until Start, and the
 * consent queries read them live, while the onboarding flag is a snapshot taken at start. Two
 * readiness flags, one for each service, decide when the prompt is made.
 */
#pragma once

#include <memory>

#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/Privacy/IHBRLCoreComplianceService.h"

namespace ZazaVediv::Framework {

class AppTrackingPrompt;
class IHBRLAppleAppTrackingComplianceService;

// Boots two services of its own, one for the question about tracking and one for the device's ids, and is ready when
// both are.
class HBRLCoreComplianceService : public AbstractService, public IHBRLCoreComplianceService {
  public:
    // Both are defined in the .cpp, where AppTrackingPrompt is complete; a default here would make
    // the unique_ptr delete an incomplete type, which does not compile.
    HBRLCoreComplianceService();
    ~HBRLCoreComplianceService() override;
    void Start() override;

    bool Initialized() const override { return _initialized; }
    IHBRLPersonalDataAccessService* PersonalDataAccessService() const override { return _personalDataAccessService; }
    bool IsIDFAAccessAuthorized() const override;
    bool IsAppleAppTrackingSupportedOnCurrentDevice() const override;
    bool IsAppleAppTrackingTransparencyConsentAuthorized() const override;
    bool IsAppleAppTrackingTransparencyConsentDeniedOrRestricted() const override;
    AppTrackingAuthorizationStatus AppleAppTrackingTransparencyUserConsentStatus() const override;
    bool IsAppleAppTrackingTransparencyOnBoardingDisplayedOnAppStartBefore() const override {
        return _onBoardingDisplayedBefore;
    }
    void ShowAppleAppTrackingTransparencyPopup(const OnboardingPopup& popup) override;
    void RequestUserConsentForAppleAppTrackingTransparency(const OnboardingPopup& popup) override;
    void OpenAppleAppTrackingTransparencyPreferencesInSettings() override;

  private:
    void CheckReadiness();
    void PreparePrompt();

    ServiceDependency<IPersistencyService> _persistencyService{this};
    // Not owned: Start hands the shared ownership to the service locator, so these must not be
    // used once the services have been let go.
    IHBRLAppleAppTrackingComplianceService* _appleAppTrackingService = nullptr;
    IHBRLPersonalDataAccessService* _personalDataAccessService = nullptr;
    std::unique_ptr<AppTrackingPrompt> _prompt;  // where the platform asks, once it is ready
    bool _initialized = false;
    bool _onBoardingDisplayedBefore = false;
    bool _isAppleTrackingServiceInitialized = false;
    bool _isPersonalDataAccessServiceInitialized = false;
};

}  // namespace ZazaVediv::Framework
