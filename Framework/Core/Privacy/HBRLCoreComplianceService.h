/*
 * Tells the rest of the program what the player allowed about tracking and leads to the service
 * for the device's ids. The work is split between two other services, held here as pointers, while
 * readiness is kept in flags that callers see only through Initialized.
 */
#pragma once

#include <memory>

#include "Framework/Core/Privacy/IHBRLCoreComplianceService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Persistence/IPersistencyService.h"

namespace ZazaVediv::Framework {

// Named only, since this header holds no more than a pointer to it.
class IHBRLAppleAppTrackingComplianceService;

// Boots two services of its own, one for the question about tracking and one for the device's ids, and is ready when
// both are.
class HBRLCoreComplianceService : public AbstractService, public IHBRLCoreComplianceService {
  public:
    void Start() override;

    bool Initialized() const override { return _initialized; }
    // The pointer starts as null and is returned without a check.
    IHBRLPersonalDataAccessService* PersonalDataAccessService() const override { return _personalDataAccessService; }
    bool IsIDFAAccessAuthorized() const override;
    bool IsAppleAppTrackingSupportedOnCurrentDevice() const override;
    bool IsAppleAppTrackingTransparencyConsentAuthorized() const override;
    bool IsAppleAppTrackingTransparencyConsentDeniedOrRestricted() const override;
    AppTrackingAuthorizationStatus AppleAppTrackingTransparencyUserConsentStatus() const override;
    bool IsAppleAppTrackingTransparencyOnBoardingDisplayedOnAppStartBefore() const override {
        return _onBoardingDisplayedBefore;
    }

  private:
    void CheckReadiness();

    // Filled by the locator before Awake, so persistency boots ahead of this service.
    ServiceDependency<IPersistencyService> _persistencyService{this};
    IHBRLAppleAppTrackingComplianceService* _appleAppTrackingService = nullptr;
    IHBRLPersonalDataAccessService* _personalDataAccessService = nullptr;
    bool _initialized = false;
    bool _onBoardingDisplayedBefore = false;
    // One flag for each of the two services, as neither alone makes this one ready.
    bool _isAppleTrackingServiceInitialized = false;
    bool _isPersonalDataAccessServiceInitialized = false;
};

}  // namespace ZazaVediv::Framework
