#include "Framework/Services/Attribution/AttributionManager.h"

#include "Engine/Core/EnumNames.h"

namespace ZazaVediv::Framework {

int AttributionManager::GetCvValue(AttributionEvent event, int sessionValue) {
    return static_cast<int>(event) * (kMaxSessionValue + 1) + sessionValue;
}

std::string AttributionManager::GetAttributionEventName(AttributionEvent event, int sessionValue) {
    constexpr const char* kFirstInstall = "f6e0c134-47f3-4b02-b86b-2070fbb126f3";
    if (GetCvValue(event, sessionValue) == 0) return kFirstInstall;
    return Engine::EnumName(event) + "_" + std::to_string(sessionValue);
}

Engine::OrderedMap<int> AttributionManager::GetAttributionEventMap() {
    using enum AttributionEvent;
    Engine::OrderedMap<int> map;
    for (const AttributionEvent event : {SessionCount, RevenueLte199, RevenueLte399, RevenueGt399}) {
        for (int session = 0; session <= kMaxSessionValue; ++session) {
            map.emplace_back(GetAttributionEventName(event, session), GetCvValue(event, session));
        }
    }
    return map;
}

AttributionEvent AttributionManager::GetEligibleRevenueEvent(Engine::Decimal price) {
    if (price <= Engine::Decimal(199, 2)) return AttributionEvent::RevenueLte199;
    if (price <= Engine::Decimal(399, 2)) return AttributionEvent::RevenueLte399;
    return AttributionEvent::RevenueGt399;
}

}  // namespace ZazaVediv::Framework
