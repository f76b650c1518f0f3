/*
 * Builds and splits addresses with libcurl's URL parser. ComposeUrl sets the whole address,
 * appends the query and reads the result back in normal form, while ParseUrl reads single parts.
 * Small owner types free what curl allocates, on early returns too.
 */
#include "Engine/Network/Url.h"

#include <curl/curl.h>

#include <memory>

namespace Engine {
namespace {

using CurlUrl = std::unique_ptr<CURLU, decltype([](CURLU* parts) { curl_url_cleanup(parts); })>;
using CurlText = std::unique_ptr<char, decltype([](char* text) { curl_free(text); })>;

constexpr unsigned kEscape = CURLU_URLENCODE | CURLU_ALLOW_SPACE;

// A part that the address lacks comes back as an empty string.
std::string Part(const CurlUrl& parts, CURLUPart part) {
    char* out = nullptr;
    curl_url_get(parts.get(), part, &out, 0);
    const CurlText owner(out);
    return out ? out : "";
}

bool HasScheme(std::string_view text) {
    const size_t colon = text.find("://");
    return colon != text.npos && text.find_first_of("/?#") == colon + 1;
}

}  // namespace

std::optional<std::string> ComposeUrl(std::string text, const std::vector<std::string>& query) {
    if (!HasScheme(text)) text.insert(0, "http://");
    const CurlUrl parts(curl_url());
    if (curl_url_set(parts.get(), CURLUPART_URL, text.c_str(), kEscape) != CURLUE_OK) return std::nullopt;
    for (const std::string& piece : query) curl_url_set(parts.get(), CURLUPART_QUERY, piece.c_str(), CURLU_APPENDQUERY);
    char* out = nullptr;
    curl_url_get(parts.get(), CURLUPART_URL, &out, CURLU_NO_DEFAULT_PORT);
    const CurlText owner(out);
    if (!out) return std::nullopt;
    return out;
}

std::optional<UrlParts> ParseUrl(const std::string& text) {
    const CurlUrl parts(curl_url());
    // Accepts schemes that curl cannot fetch, which ComposeUrl refuses.
    if (curl_url_set(parts.get(), CURLUPART_URL, text.c_str(), CURLU_NON_SUPPORT_SCHEME) != CURLUE_OK) {
        return std::nullopt;
    }
    return UrlParts{Part(parts, CURLUPART_SCHEME), Part(parts, CURLUPART_HOST), Part(parts, CURLUPART_PATH),
                    Part(parts, CURLUPART_QUERY)};
}

bool NamesServer(std::string_view url) { return !url.empty() && url.front() != '/'; }

}  // namespace Engine
