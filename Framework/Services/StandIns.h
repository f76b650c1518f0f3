#pragma once

#include "Framework/Core/AbstractService.h"
#include "Framework/Services/Compliance/IComplianceService.h"
#include "Framework/Services/SocialNetwork/IFacebookService.h"

// Services that the program does not have yet. Each gives the plainest answer that is true without it, so that whoever
// depends on it can do its work.

namespace ZazaVediv::Framework {

// Asks for no consent, and has none.
class ComplianceStandIn : public AbstractService, public IComplianceService {
  public:
    explicit ComplianceStandIn(const DeleteDataFromDevice&) {}
    void Start() override;
    bool IsAgeGateVerified() const override { return false; }
    // There is nothing to choose yet; the player can read how things stand.
    void ShowPrivacyPolicySettings() override;
    void ShowPolicyChangeNotificationPopup() override {}
    void OverrideRollbackTimeScaleValue(float) override {}
};

class FacebookStandIn : public AbstractService, public IFacebookService {
  public:
    void Initialize() override {}
};

}  // namespace ZazaVediv::Framework
