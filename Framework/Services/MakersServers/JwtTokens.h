#pragma once

#include "Framework/Core/Network/JwtTokenAbstract.h"

namespace ZazaVediv::Framework {

// The bearer token for the studio's token proxy.
struct KJwtToken : JwtTokenAbstract {
    using JwtTokenAbstract::JwtTokenAbstract;
    // After a day, by the device's own clock.
    bool IsExpired() const override {
        return KDateTime::UtcNow().Subtract(createdAt) > Engine::TimeSpan::Seconds(86400);
    }
};

// The bearer token for the maker's public API.
struct QJwtToken : KJwtToken {
    using KJwtToken::KJwtToken;
    std::string GetAuthorizationHeaderValue() const override { return "JWT." + tokenString; }
};

}  // namespace ZazaVediv::Framework
