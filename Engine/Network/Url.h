#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// The address as it goes to a server, with more "name=value" pieces behind the query that it has. They go in as they
// are; only blanks and letters outside ASCII are escaped. A port that the scheme has anyway is left out, an empty path
// becomes "/", and a text without a scheme is read as http. Nothing for a text that is no address.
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
