#pragma once

#include <map>
#include <memory>
#include <vector>

#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Analytics/IAnalyticsAdapter.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/Privacy/IHBRLCoreComplianceService.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

class IComplianceService;

// Hands everything on to its adapters, in their order. The adapter that finds out where players come from joins later:
// not before the player's age is known, nor while a question about tracking is open.
class AnalyticsService : public AbstractService, public IAnalyticsService {
  public:
    using Adapter = std::shared_ptr<IAnalyticsAdapter>;

    AnalyticsService() = default;
    // With these adapters only.
    explicit AnalyticsService(std::vector<Adapter> implementations);

    void Awake() override;
    void Start() override;
    void Destroy() override;

    void TrackEvent(const std::string& eventName, const EventData& eventData) override;
    void TrackRevenue(int amount, const EventData& parameters) override;
    AnyValue CreateServerRevenueEvent(const std::string& implementationId, int amount,
                                      const EventData& parameters) override;
    void AddConfigFromContext(const std::string& key, const IAnalyticsAdapter::ValueFactory& value) override;
    void RemoveConfigFromContext(const std::string& key) override;
    void DestroyAnalyticsData() override;

    Framework::Environment GetEnvironment() const override { return _environment; }
    bool IsReady() const override { return _isReady; }
    IAnalyticsAdapter* GetImplementationById(const std::string& id) const override;

    void PublishEvent(const AnalyticsImplementationEvent& event) override;
    const EventPayload* GetTrackingProviderConversionPayload(const std::string& id) const override;
    const EventPayload* GetTrackingProviderAppOpenAttributionPayload(const std::string& id) const override;

    // An adapter that joins later.
    void Add(const Adapter& adapter);

  protected:
    // The maker's own analytics, and the adapter that finds out where players come from.
    virtual Adapter CreateOwnAdapter();
    virtual Adapter CreateAttributionAdapter();

  private:
    using Payloads = std::map<std::string, EventPayload>;

    void RememberAttributionProvider();
    void OfferAttributionAdapter();
    void AwaitAgeGate(IComplianceService& compliance, const Adapter& adapter);
    void Wake(IAnalyticsAdapter& adapter);
    bool CheckReady() const;
    // To each adapter in turn. One that fails harms neither the others nor whoever reports.
    void Report(const std::function<void(IAnalyticsAdapter&)>& report) const;

    ServiceDependency<IPersistencyService> _db{this};
    ServiceDependency<IUserService> _userService{this};
    ServiceDependency<IHBRLCoreComplianceService> _coreComplianceService{this};
    Framework::Environment _environment = Framework::Environment::Unknown;
    std::vector<Adapter> _implementations;
    bool _makesItsAdapters = true;
    Payloads _trackingProviderConversionPayload;
    Payloads _trackingProviderAppOpenAttributionPayload;
    Engine::Connection _awaitedAgeGate;
    bool _isReady = false;
    bool _serviceAwakeCompleted = false;
    bool _serviceStartCompleted = false;
};

}  // namespace ZazaVediv::Framework
