#pragma once

#include <string_view>

// Reports how a stage was begun and how it ended, with all that has happened in it.
namespace ZazaVediv::Plonko::AnalyticsUtils {

void SendStartEvent(std::string_view type);
void SendEndEvent(std::string_view type);

}  // namespace ZazaVediv::Plonko::AnalyticsUtils
