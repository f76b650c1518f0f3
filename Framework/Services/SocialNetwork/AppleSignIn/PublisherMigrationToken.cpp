#include "Framework/Services/SocialNetwork/AppleSignIn/PublisherMigrationToken.h"

#include <algorithm>

#include "Engine/Core/Text.h"
#include "Framework/Core/JsonExtensions.h"
#include "Framework/Core/StringExtensions.h"

namespace ZazaVediv::Framework {
namespace {

struct JwtPayload {
    int64_t exp = 0;  // seconds since 1970

    FIELDS(JwtPayload, exp)
};

// Tokens have Base64 in the form for addresses, without padding.
std::string FromTokenBase64(std::string text) {
    std::ranges::replace(text, '-', '+');
    std::ranges::replace(text, '_', '/');
    std::erase(text, '=');
    text.append((4 - text.size() % 4) % 4, '=');
    return StringExtensions::FromBase64(text);
}

}  // namespace

bool PublisherMigrationToken::IsExpired() const {
    const auto parts = Engine::Text::Split(tokenString, '.');
    if (parts.size() != 3) return true;
    try {
        const auto payload = Engine::FromJson<JwtPayload>(FromTokenBase64(parts[1]));
        return Engine::DateTime::UtcNow().UnixSeconds() >= payload.exp;
    } catch (const std::exception&) {
        Logger::Of<PublisherMigrationToken>().Error(
            "An exception occurred while deserializing the JwtPayload from Publisher Migration Token API");
        return true;
    }
}

}  // namespace ZazaVediv::Framework
