#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Engine/Core/Event.h"
#include "Framework/Core/EventDispatcher.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

class IAnalyticsAdapter;
struct AnalyticsImplementationEvent;
enum class Environment;

// The parameters of an analytics event, sent in this order.
using EventData = Engine::OrderedMap<std::optional<std::string>>;

// Sends analytics events to all adapters. Those that come before all adapters are ready are dropped.
class IAnalyticsService : public IService {
  public:
    virtual void TrackEvent(const std::string& eventName, const EventData& eventData) = 0;
    // The amount in hundredths of the currency "isoCurrencyCode".
    virtual void TrackRevenue(int amount, const EventData& parameters) = 0;
    // The record that the adapter of that name would send, for the server to send it; none without such an adapter.
    virtual AnyValue CreateServerRevenueEvent(const std::string& implementationId, int amount,
                                              const EventData& parameters) = 0;
    // From now on every event carries the key with what the factory then returns.
    virtual void AddConfigFromContext(const std::string& key,
                                      const std::function<std::optional<std::string>()>& value) = 0;
    virtual void RemoveConfigFromContext(const std::string& key) = 0;
    // Forgets what is stored of earlier events.
    virtual void DestroyAnalyticsData() = 0;

    virtual Environment GetEnvironment() const = 0;
    virtual bool IsReady() const = 0;
    virtual IAnalyticsAdapter* GetImplementationById(const std::string& id) const = 0;

    // Tells the adapters about each other. May be called from any thread; they hear of it on the main thread.
    virtual void PublishEvent(const AnalyticsImplementationEvent& event) = 0;
    Engine::Event<const AnalyticsImplementationEvent&> ImplementationEventDelegate;
    // The last payloads that an attribution provider reported; nullptr when there was none.
    virtual const EventPayload* GetTrackingProviderConversionPayload(const std::string& id) const = 0;
    virtual const EventPayload* GetTrackingProviderAppOpenAttributionPayload(const std::string& id) const = 0;

    Engine::Event<> OnSessionEnding, OnSessionEnded, OnSessionCreated;
};

}  // namespace ZazaVediv::Framework
