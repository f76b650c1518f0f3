#pragma once

#include <string>

#include "Engine/Records/Json.h"
#include "Framework/Core/AnyValue.h"

namespace ZazaVediv::Framework {

// What analytics adapters tell each other through the analytics service.
struct AnalyticsImplementationEvent {
    static constexpr const char* kTrackingProviderConversion = "TrackingProviderConversion";
    static constexpr const char* kTrackingProviderAppOpenAttribution = "TrackingProviderAppOpenAttribution";

    virtual ~AnalyticsImplementationEvent() = default;

    std::string implementationId;  // who reports it
    std::string type;
    Engine::OrderedMap<AnyValue> payload;
};

}  // namespace ZazaVediv::Framework
