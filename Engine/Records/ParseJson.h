#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string_view>

namespace Engine {

// Parses JSON, which may be untrusted: a text that is invalid or nested too deeply throws a FormatError, and a large
// object takes little longer than many small ones.
nlohmann::ordered_json ParseJson(std::string_view text);

}  // namespace Engine
