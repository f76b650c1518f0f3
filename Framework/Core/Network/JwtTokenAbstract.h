#pragma once

#include <string>

#include "Engine/Records/Fields.h"
#include "Framework/Core/KDateTime.h"

namespace ZazaVediv::Framework {

// A bearer token for requests to a server, which expires. Clients store it as JSON.
struct JwtTokenAbstract {
    JwtTokenAbstract() = default;
    JwtTokenAbstract(std::string tokenString, KDateTime createdAt)
        : tokenString(std::move(tokenString)), createdAt(createdAt) {}
    virtual ~JwtTokenAbstract() = default;

    std::string tokenString;
    KDateTime createdAt;

    virtual bool IsExpired() const = 0;
    virtual std::string GetAuthorizationHeaderValue() const { return "Bearer " + tokenString; }

    FIELDS(JwtTokenAbstract, tokenString, createdAt)
};

}  // namespace ZazaVediv::Framework
