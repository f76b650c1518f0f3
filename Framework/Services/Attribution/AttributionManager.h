#pragma once

#include <string>

#include "Engine/Records/Json.h"
#include "Framework/Services/Attribution/IAttributionService.h"

namespace ZazaVediv::Framework {

// An advertisement's network hears one number of a player who came through it, 0 to 63. Its two high bits stand for the
// event, its four low ones for how often the program was started until then, from 0 on.
struct AttributionManager {
    static constexpr int kMaxSessionValue = 15;

    static int GetCvValue(AttributionEvent event, int sessionValue);
    // What the framework calls that number.
    static std::string GetAttributionEventName(AttributionEvent event, int sessionValue);
    // All of them. The log gets them as a table for people.
    static Engine::OrderedMap<int> GetAttributionEventMap();
    // The prices that the event stands for: "<=1.99$".
    static const char* ToGraphName(AttributionEvent event);
    static AttributionEvent GetEligibleRevenueEvent(Engine::Decimal price);
};

}  // namespace ZazaVediv::Framework
