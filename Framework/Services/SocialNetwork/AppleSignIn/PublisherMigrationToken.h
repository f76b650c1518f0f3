#pragma once

#include "Framework/Core/Network/JwtTokenAbstract.h"

namespace ZazaVediv::Framework {

// The bearer token for the server that moves accounts. It carries its own expiry time.
struct PublisherMigrationToken : JwtTokenAbstract {
    using JwtTokenAbstract::JwtTokenAbstract;
    // True also for a token that cannot be read.
    bool IsExpired() const override;
};

}  // namespace ZazaVediv::Framework
