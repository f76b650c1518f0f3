#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// Normalises an address, and appends "name=value" pieces to its query as they are. In the address itself, blanks and
// letters outside ASCII are escaped. The scheme's default port is left out, an empty path becomes "/", and a text
// without a scheme is read as http. Nothing for an invalid address.
std::optional<std::string> ComposeUrl(std::string text, const std::vector<std::string>& query = {});

// The parts of an address as they stand in it; the query is without its "?".
struct UrlParts {
    std::string scheme, host, path, query;
};
// Nothing for a text that is no whole address.
std::optional<UrlParts> ParseUrl(const std::string& text);

// False for a path alone, "/users": what an address comes to when the settings name no server.
bool NamesServer(std::string_view url);

}  // namespace Engine
