#pragma once

#include <string>

#include "Framework/Core/EventDispatcher.h"

namespace ZazaVediv::Framework {

// What analytics adapters tell each other through the analytics service.
struct AnalyticsImplementationEvent {
    static constexpr const char* kTrackingProviderConversion = "TrackingProviderConversion";
    static constexpr const char* kTrackingProviderAppOpenAttribution = "TrackingProviderAppOpenAttribution";

    virtual ~AnalyticsImplementationEvent() = default;

    std::string implementationId;  // who reports it
    std::string type;
    EventPayload payload;
};

}  // namespace ZazaVediv::Framework
