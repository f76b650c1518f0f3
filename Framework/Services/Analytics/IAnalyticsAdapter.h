#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Engine/Core/Event.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"

namespace ZazaVediv::Framework {

// One of the places where analytics events go. The service wakes and starts its adapters in turn; each tells afterwards
// whether it is ready.
class IAnalyticsAdapter {
  public:
    using ValueFactory = std::function<std::optional<std::string>()>;

    virtual ~IAnalyticsAdapter() = default;

    Engine::Event<> OnSessionEnding, OnSessionEnded, OnSessionCreated;

    virtual std::string GetImplementationId() const = 0;
    virtual void SetService(IAnalyticsService* service) = 0;
    virtual void Awake() {}
    virtual void Start() = 0;
    virtual bool IsReady() const = 0;
    // All adapters are ready.
    virtual void OnServiceReady() {}
    virtual void Destroy() {}
    virtual void Enable(bool isEnabled) = 0;

    virtual void TrackEvent(const std::string& eventName, const EventData& eventData) = 0;
    virtual void TrackRevenue(int amount, const EventData& parameters) = 0;
    virtual AnyValue CreateServerRevenueEvent(int amount, const EventData& parameters) = 0;
    // From now on every event carries the key with what the factory then returns.
    virtual void AddConfigFromContext(const std::string& key, ValueFactory value) = 0;
    virtual void RemoveConfigFromContext(const std::string& key) = 0;
    virtual void DestroyAnalyticsData() = 0;
};

}  // namespace ZazaVediv::Framework
