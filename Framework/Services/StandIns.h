#pragma once

#include "Framework/Core/AbstractService.h"
#include "Framework/Services/ABTest/IABTestService.h"
#include "Framework/Services/Attribution/IAttributionService.h"
#include "Framework/Services/Compliance/IComplianceService.h"
#include "Framework/Services/CrashReporter/ICrashReporterService.h"
#include "Framework/Services/Instruments/IInstrumentsService.h"
#include "Framework/Services/KIAP/IKIAPService.h"
#include "Framework/Services/QApi/IQApiService.h"
#include "Framework/Services/QId/IQidService.h"
#include "Framework/Services/QX7Proxy/IQX7ProxyService.h"
#include "Framework/Services/SocialNetwork/IFacebookService.h"

// Services that the program does not have yet. Each gives the plainest answer that is true without it, so that whoever
// depends on it can do its work.

namespace ZazaVediv::Framework {

class QApiStandIn : public AbstractService, public IQApiService {};

// The player has no id.
class QidStandIn : public AbstractService, public IQidService {
  public:
    void Get(std::function<void(const std::string&)> successCallback, std::function<void()> errorCallback) override;
};

class QX7ProxyStandIn : public AbstractService, public IQX7ProxyService {};

// Nobody knows where the player is.
class InstrumentsStandIn : public AbstractService, public IInstrumentsService {
  public:
    void GetPublicIpAndLocation(
        std::function<void(const std::string&, const std::string&, const std::string&)> successCallback,
        std::function<void()> errorCallback) override;
};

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

// Every player may buy.
class KIAPStandIn : public AbstractService, public IKIAPService {
  public:
    void Screen(std::function<void(const ScreenData&)> onComplete, std::function<void()> onFail) override;
};

}  // namespace ZazaVediv::Framework
