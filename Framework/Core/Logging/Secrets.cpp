#include "Framework/Core/Logging/Secrets.h"

#include <algorithm>

#include "Engine/Core/Text.h"

namespace ZazaVediv::Framework {
namespace {

// Takes a quoted text off the front, quotes included; one that never ends takes all.
std::string_view TakeQuoted(std::string_view& text) {
    size_t end = 1;
    while (end < text.size() && text[end] != '"') end += text[end] == '\\' ? 2 : 1;
    end = std::min(end + 1, text.size());
    const std::string_view quoted = text.substr(0, end);
    text.remove_prefix(end);
    return quoted;
}

// Takes everything off the front that comes before the character.
std::string_view TakeUntil(std::string_view& text, char c) {
    const std::string_view before = text.substr(0, text.find(c));
    text.remove_prefix(before.size());
    return before;
}

}  // namespace

bool IsSecretName(std::string_view name) {
    const std::string lower = Engine::Text::Lower(name);
    constexpr std::string_view kSecrets[] = {"token", "secret", "password", "authorization", "jwt", "apikey"};
    return std::ranges::any_of(kSecrets, [&](std::string_view secret) { return lower.find(secret) != lower.npos; });
}

std::string WithoutSecrets(std::string_view json) {
    std::string out(TakeUntil(json, '"'));
    while (!json.empty()) {
        const std::string_view name = TakeQuoted(json);
        const std::string_view between = TakeUntil(json, '"');
        out.append(name).append(between);
        // Only a colon between two texts makes the first one the name of the second.
        if (Engine::Text::Trim(between) == ":" && !json.empty()) {
            const std::string_view value = TakeQuoted(json);
            out.append(IsSecretName(name) ? "\"***\"" : value).append(TakeUntil(json, '"'));
        }
    }
    return out;
}

}  // namespace ZazaVediv::Framework
