#pragma once

#include <string>

#include "Engine/Records/Json.h"
#include "Framework/Services/Attribution/IAttributionService.h"

namespace ZazaVediv::Framework {

// The conversion value: the number from 0 to 63 that an ad network gets about a player who came through it. Its two
// high bits are the event, its four low ones the number of starts before the current one.
struct AttributionManager {
    static constexpr int kMaxSessionValue = 15;

    // Throws for a session value outside 0 to 15.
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
