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
    // The name under which the framework knows that number.
    static std::string GetAttributionEventName(AttributionEvent event, int sessionValue);
    // All names with their numbers. Also writes them into the log as a table.
    static Engine::OrderedMap<int> GetAttributionEventMap();
    // The prices that the event stands for: "<=1.99$".
    static const char* ToGraphName(AttributionEvent event);
    static AttributionEvent GetEligibleRevenueEvent(Engine::Decimal price);
};

}  // namespace ZazaVediv::Framework
