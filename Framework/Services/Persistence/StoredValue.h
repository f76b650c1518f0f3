#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>

namespace ZazaVediv::Framework::Services::Persistence {

// What can be stored under a key.
using StoredValue = std::variant<int32_t, int64_t, float, std::string, bool>;

// The name of the value's type in stored and reported texts: "System.Int32".
std::string_view TypeName(const StoredValue& value);
std::string ToText(const StoredValue& value);

}  // namespace ZazaVediv::Framework::Services::Persistence
