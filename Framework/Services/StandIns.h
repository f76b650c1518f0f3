#pragma once

#include "Framework/Core/AbstractService.h"
#include "Framework/Services/ABTest/IABTestService.h"
#include "Framework/Services/Attribution/IAttributionService.h"
#include "Framework/Services/CrashReporter/ICrashReporterService.h"
#include "Framework/Services/SocialNetwork/IFacebookService.h"

// Services that the program does not have yet. Each gives the plainest answer that is true without it, so that whoever
// depends on it can do its work.

namespace ZazaVediv::Framework {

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
