/*
 * Answers questions about tracking permission from two public fields, which a test sets before the
 * code it tries out asks.
 */
#pragma once

#include "Framework/Core/AbstractService.h"
#include "Framework/Services/Privacy/IHBRLCoreComplianceService.h"

// The first word on privacy, as the test wants it. Nobody is asked about tracking.
struct PrivacyStub : ZazaVediv::Framework::AbstractService, ZazaVediv::Framework::IHBRLCoreComplianceService {
    using AppTrackingAuthorizationStatus = ZazaVediv::Framework::AppTrackingAuthorizationStatus;

    bool Initialized() const override { return true; }
    // There is no such service here, so a caller has to check for null.
    ZazaVediv::Framework::IHBRLPersonalDataAccessService* PersonalDataAccessService() const override { return nullptr; }
    bool IsIDFAAccessAuthorized() const override { return true; }
    bool IsAppleAppTrackingSupportedOnCurrentDevice() const override { return asks; }
    // Looks at asks alone, whatever status holds. A test that wants a refusal sets asks to true
    // and status to Denied; with Denied alone, this would be true together with the check below.
    bool IsAppleAppTrackingTransparencyConsentAuthorized() const override { return !asks; }
    bool IsAppleAppTrackingTransparencyConsentDeniedOrRestricted() const override {
        return status == AppTrackingAuthorizationStatus::Denied;
    }
    AppTrackingAuthorizationStatus AppleAppTrackingTransparencyUserConsentStatus() const override { return status; }
    bool IsAppleAppTrackingTransparencyOnBoardingDisplayedOnAppStartBefore() const override { return false; }

    bool asks = false;
    AppTrackingAuthorizationStatus status = AppTrackingAuthorizationStatus::NotDetermined;
};
