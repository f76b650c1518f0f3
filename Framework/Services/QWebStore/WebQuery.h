#pragma once

#include <map>
#include <string>
#include <string_view>

namespace ZazaVediv::Framework {

// The values behind the "?" of a link, by their names. Values of the same name are joined by ",".
using WebQuery = std::map<std::string, std::string>;
WebQuery ParseQueryString(std::string_view query);

// A value as the web store's gateway reads it; its rules are its own.
std::string GatewayEscaped(std::string_view text);

}  // namespace ZazaVediv::Framework
