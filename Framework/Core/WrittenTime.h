#pragma once

#include <optional>
#include <string>

#include "Engine/Core/DateTime.h"

namespace ZazaVediv::Framework {

// A time as a server may write it: after ISO 8601, or as people do in English, "3/31/2024 1:05 PM" or "Sun, 31 Mar 2024
// 13:05:00 GMT". Nothing for any other text, nor for 30 February.
std::optional<Engine::DateTime> ReadWrittenTime(std::string text);

}  // namespace ZazaVediv::Framework
