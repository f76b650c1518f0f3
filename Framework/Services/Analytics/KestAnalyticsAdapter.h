#pragma once

#include <memory>

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Trackable.h"
#include "Framework/Services/Analytics/AbstractAnalyticsAdapter.h"
#include "Framework/Services/Persistence/IPersistencyService.h"

namespace ZazaVediv::Framework {

class IHBRLCoreComplianceService;
class IUserService;
namespace SDK {
struct KAConfig;
}

// Passes events on to the maker's own analytics. An event that another adapter wants reported only once is sent once
// per installation, unless "RevokeEventPersistence" names a day from which on it may be sent again.
class KestAnalyticsAdapter : public AbstractAnalyticsAdapter, public Engine::Trackable {
  public:
    static constexpr const char* kAttributionSent = "AttributionSent";
    static constexpr const char* kEventSent = "EventSent_";  // and its name

    KestAnalyticsAdapter(IPersistencyService& db, IUserService& userService, IHBRLCoreComplianceService& privacy);

    std::string GetImplementationId() const override { return "KestAnalytics"; }
    void SetService(IAnalyticsService* service) override;
    void Start() override;
    void Destroy() override { SetService(nullptr); }
    // There is no way to turn it off.
    void Enable(bool) override {}

    void TrackEvent(const std::string& eventName, const EventData& eventData) override;
    void TrackRevenue(int amount, const EventData& parameters) override;
    AnyValue CreateServerRevenueEvent(int amount, const EventData& parameters) override;
    void AddConfigFromContext(const std::string& key, ValueFactory value) override;
    void RemoveConfigFromContext(const std::string& key) override;
    void DestroyAnalyticsData() override;

  private:
    bool ReadContext();
    void ReadBufferConfig();
    void SendNewAdvertisingId();
    void OnImplementationEvent(const AnalyticsImplementationEvent& event);

    bool WasSent(const std::string& name) const;
    void RememberSent(const std::string& name);
    bool IsRevoked(const std::string& name) const;
    int64_t RevokeDate(const std::string& name) const;

    IPersistencyService& _db;
    IUserService& _userService;
    IHBRLCoreComplianceService& _coreComplianceService;
    const std::shared_ptr<SDK::KAConfig> _config;  // shared with the client from the start on
    Engine::OrderedMap<Engine::DateTime> _revokeEventPersistency;
    Engine::Connection _implementationEvents;
    Engine::Connection _trackingConsent;
};

}  // namespace ZazaVediv::Framework
