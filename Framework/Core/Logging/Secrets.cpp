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

// Takes a whole value off the front, be it a list or an object; one that never ends takes all.
std::string_view TakeValue(std::string_view& text) {
    const std::string_view all = text;
    for (int depth = 0; !text.empty();) {
        const char c = text.front();
        const bool opens = c == '[' || c == '{', closes = c == ']' || c == '}';
        if (depth == 0 && (closes || c == ',')) break;
        depth += opens - closes;
        if (c == '"') TakeQuoted(text);
        else text.remove_prefix(1);
    }
    return all.substr(0, all.size() - text.size());
}

// Whether a quoted text is itself JSON with a secret in it.
bool WrapsSecret(std::string_view text) { return text.find("\\\"") != text.npos && IsSecretName(text); }

}  // namespace

bool IsSecretName(std::string_view name) {
    const std::string lower = Engine::Text::Lower(name);
    constexpr std::string_view kSecrets[] = {"token", "secret", "password", "authorization", "jwt", "apikey"};
    return std::ranges::any_of(kSecrets, [&](std::string_view secret) { return lower.find(secret) != lower.npos; });
}

std::string WithoutSecrets(std::string_view json) {
    const std::string hidden = Engine::Text::Format("\"{0}\"", kHidden);
    std::string out(TakeUntil(json, '"'));
    while (!json.empty()) {
        const std::string_view text = TakeQuoted(json);
        const size_t next = json.find_first_not_of(" \t\r\n");
        if (next != json.npos && json[next] == ':') {  // the text is a name
            out.append(text).append(json.substr(0, next + 1));
            json.remove_prefix(next + 1);
            if (IsSecretName(text)) {
                const std::string_view value = TakeValue(json);
                out += Engine::Text::Trim(value) == "null" ? value : hidden;
            }
        } else {
            out += WrapsSecret(text) ? hidden : text;
        }
        out += TakeUntil(json, '"');
    }
    return out;
}

}  // namespace ZazaVediv::Framework
