/*
 * Packs an attribution event and a session number into one conversion value and gives each pair a
 * name. The names and the map are both built on GetCvValue, so a name looked up for a single event
 * agrees with its entry in the map. Nothing is stored between calls.
 */
#include "Framework/Services/Attribution/AttributionManager.h"

#include <bitset>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/EnumTable.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {
namespace {

std::string Row(const std::array<std::string, 6>& cells) {
    constexpr std::array<size_t, 6> kWidths = {15, 10, 16, 16, 8, 10};
    std::string row;
    // No cell may be longer than its column: the difference is unsigned and would wrap around to a
    // huge length.
    for (size_t i = 0; i < cells.size(); ++i) row += std::string(kWidths[i] - cells[i].size(), ' ') + cells[i] + " ";
    return row + "\n";
}

std::string Ruler(std::string title) {
    title.resize(90, '=');
    return title + "\n";
}

}  // namespace

int AttributionManager::GetCvValue(AttributionEvent event, int sessionValue) {
    if (sessionValue < 0 || sessionValue > kMaxSessionValue) {
        throw Engine::InvalidArgument("Session number should be between 0 and " + std::to_string(kMaxSessionValue));
    }
    // Multiplying by 16 leaves the four low bits to the session: an event of 2 in session 3 gives
    // 2 * 16 + 3 = 35, in bits 100011.
    return static_cast<int>(event) * (kMaxSessionValue + 1) + sessionValue;
}

std::string AttributionManager::GetAttributionEventName(AttributionEvent event, int sessionValue) {
    constexpr const char* kFirstInstall = "f6e0c134-47f3-4b02-b86b-2070fbb126f3";
    // Only the event numbered 0 in session 0 gets here, and it goes by the fixed install key.
    if (GetCvValue(event, sessionValue) == 0) return kFirstInstall;
    return Engine::EnumName(event) + "_" + std::to_string(sessionValue);
}

Engine::OrderedMap<int> AttributionManager::GetAttributionEventMap() {
    using enum AttributionEvent;
    Engine::OrderedMap<int> map;
    std::string table = Ruler("\n== Beginning Of Attribution Event Map ") +
                        Row({"revenue", "sessions", "Bits (First 2)", "Bits (Last 4)", "CV", "CV Value"});
    // Listed by hand, so a new event gets no entry in the map until it is added here.
    for (const AttributionEvent event : {SessionCount, RevenueLte199, RevenueLte399, RevenueGt399}) {
        for (int session = 0; session <= kMaxSessionValue; ++session) {
            const int value = GetCvValue(event, session);
            map.emplace_back(GetAttributionEventName(event, session), value);
            const std::string bits = std::bitset<6>(value).to_string();
            table += Row({ToGraphName(event), std::to_string(session), bits.substr(0, 2), bits.substr(2), bits,
                          std::to_string(value)});
        }
    }
    Logger::Of<AttributionManager>().Debug("{0}", table + Ruler("== End Of Attribution Event Map "));
    return map;
}

const char* AttributionManager::ToGraphName(AttributionEvent event) {
    // In the order of the enumerators, which pick the row.
    constexpr const char* kNames[] = {"0", "<=1.99$", ">1.99$<=3.99$", ">3.99$"};
    return Engine::RowOf(kNames, event);
}

AttributionEvent AttributionManager::GetEligibleRevenueEvent(Engine::Decimal price) {
    // Decimal(199, 2) is 1.99, and the limits belong to the lower step: 1.99 gives RevenueLte199,
    // 2.00 and 3.99 give RevenueLte399, 4.00 gives RevenueGt399.
    if (price <= Engine::Decimal(199, 2)) return AttributionEvent::RevenueLte199;
    if (price <= Engine::Decimal(399, 2)) return AttributionEvent::RevenueLte399;
    return AttributionEvent::RevenueGt399;
}

}  // namespace ZazaVediv::Framework
