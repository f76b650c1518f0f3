#pragma once

#include "Framework/Core/AbstractService.h"
#include "Framework/Services/ABTest/IABTestService.h"
#include "Framework/Services/Attribution/IAttributionService.h"
#include "Framework/Services/Compliance/IComplianceService.h"
#include "Framework/Services/CrashReporter/ICrashReporterService.h"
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

// The player takes part in no test.
class ABTestStandIn : public AbstractService, public IABTestService {
  public:
    void Start() override { OnBootFlowCompleted.Raise(); }
};

class CrashReporterStandIn : public AbstractService, public ICrashReporterService {};

class FacebookStandIn : public AbstractService, public IFacebookService {
  public:
    void Initialize() override {}
};

class AttributionStandIn : public AbstractService, public IAttributionService {
  public:
    void SendEvent(AttributionEvent) override {}
    void SendRevenueEvent(Engine::Decimal) override {}
};

}  // namespace ZazaVediv::Framework
