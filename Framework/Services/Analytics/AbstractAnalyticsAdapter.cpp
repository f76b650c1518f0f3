/*
 * Reads the "AnalyticsService" section on behalf of the concrete adapters. Both report functions
 * log and return false, so SetConfigFromContext can hand their result straight on and an adapter's
 * chain of && in Start stops at the first bad key.
 */
#include "Framework/Services/Analytics/AbstractAnalyticsAdapter.h"

#include <algorithm>

namespace ZazaVediv::Framework {

std::string AbstractAnalyticsAdapter::GetIsoCurrencyCode(const EventData& parameters) {
    const auto code = std::ranges::find(
        parameters, "isoCurrencyCode", [](const auto& row) -> const auto& { return row.first; });
    // USD applies only when the row is missing; a row that is there without a value gives an empty
    // text.
    return code == parameters.end() ? "USD" : code->second.value_or("");
}

bool AbstractAnalyticsAdapter::HasContext() const {
    if (Context::GetInstance().HasContext(kContext)) return true;
    Log().Fatal("The context 'AnalyticsService' is not defined. {0} will not be initialized.", GetImplementationId());
    return false;
}

bool AbstractAnalyticsAdapter::ReportWrongType(const char* key, const std::type_info& type) const {
    Log().Error("The context does not contain a valid {0}. It should be type of {1}.", key,
                Engine::Text::TypeName(type.name()));
    return false;
}

bool AbstractAnalyticsAdapter::ReportMissing(const char* key) const {
    Log().Error("The context does not contain mandatory property '{0}'. Analytics Service will not be initialized.",
                key);
    return false;
}

}  // namespace ZazaVediv::Framework
