/*
 * Answers every privacy question with a fixed value, shows no dialog and reports the consent sync
 * as done at once.
 */
#pragma once

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Services/Privacy/IComplianceService.h"

// A privacy service in a country without laws. What it knows of the player's age is up to the test.
class NobodyAsks : public ZazaVediv::Framework::AbstractService, public ZazaVediv::Framework::IComplianceService {
  public:
    using ConsentStatus = ZazaVediv::Framework::ConsentStatus;

    void ShowPrivacyPolicySettings() override {}
    void ShowPolicyChangeNotificationPopup(ZazaVediv::Framework::PolicyChange) override {}
    void ShowPolicyChangeNotificationPopup(
        std::shared_ptr<ZazaVediv::Framework::IPolicyChangeNotificationViewController>) override {}
    // False for every kind of change, in line with the popup calls, which show nothing.
    bool CanShowPolicyChangeNotificationPopup(ZazaVediv::Framework::PolicyChange) const override { return false; }
    void OverrideRollbackTimeScaleValue(float) override {}
    ConsentStatus GetCCPAConsentStatus() const override { return {}; }
    ConsentStatus GetGDPRConsentStatus() const override { return {}; }
    bool IsGDPRApplies() const override { return false; }
    bool IsAgeGateApplies() const override { return false; }
    // False although no gate applies, so IsAgeGateApplies has to be asked first to tell a missing
    // gate from one not passed.
    bool IsAgeGateVerified() const override { return false; }
    bool IsSubjectToHardAgeGate() const override { return false; }
    // The callback runs before this returns, so the caller's own state must be ready before the
    // call.
    void SetQidAndSyncConsentIfNecessary(const std::string&, Engine::Callback<void(bool)> onComplete) override {
        onComplete(true);
    }
};
