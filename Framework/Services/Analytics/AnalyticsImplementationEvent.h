#pragma once

#include <memory>
#include <string>

#include "Framework/Services/Analytics/IAnalyticsService.h"

namespace ZazaVediv::Framework {

// What analytics adapters tell each other through the analytics service.
struct AnalyticsImplementationEvent {
    // With the payload that the attribution provider gave.
    static constexpr const char* kTrackingProviderConversion = "TrackingProviderConversion";
    static constexpr const char* kTrackingProviderAppOpenAttribution = "TrackingProviderAppOpenAttribution";

    virtual ~AnalyticsImplementationEvent() = default;
    virtual std::shared_ptr<AnalyticsImplementationEvent> Copy() const {
        return std::make_shared<AnalyticsImplementationEvent>(*this);
    }

    std::string implementationId;  // who reports it
    std::string type;
    EventPayload payload;
};

// Asks the maker's own analytics to report something.
struct TrackEventRequest : AnalyticsImplementationEvent {
    TrackEventRequest(std::string implementation, std::string name, EventData data, bool once)
        : eventName(std::move(name)), parameters(std::move(data)), onlyOnce(once) {
        implementationId = std::move(implementation);
        type = "TrackEvent";
    }
    std::shared_ptr<AnalyticsImplementationEvent> Copy() const override {
        return std::make_shared<TrackEventRequest>(*this);
    }

    std::string eventName;
    EventData parameters;
    bool onlyOnce;  // in the life of this installation
};

// The attribution provider has given this installation an id.
struct TrackingProviderAttributionEvent : AnalyticsImplementationEvent {
    TrackingProviderAttributionEvent(std::string implementation, std::string id) : advertisingId(std::move(id)) {
        implementationId = std::move(implementation);
        type = "TrackingProviderAttribution";
    }
    std::shared_ptr<AnalyticsImplementationEvent> Copy() const override {
        return std::make_shared<TrackingProviderAttributionEvent>(*this);
    }

    std::string advertisingId;
};

}  // namespace ZazaVediv::Framework
