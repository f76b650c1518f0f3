#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string_view>

namespace Engine {

// The values of a JSON text, whoever wrote it: a large object takes little longer than many small ones, and a text that
// is nested too deeply is refused like any other that is no valid JSON, with a FormatError.
nlohmann::ordered_json ParseJson(std::string_view text);

}  // namespace Engine
