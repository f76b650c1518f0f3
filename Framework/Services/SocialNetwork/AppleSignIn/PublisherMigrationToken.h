#pragma once

#include "Framework/Core/Network/JwtTokenAbstract.h"

namespace ZazaVediv::Framework {

// Opens the server that moves accounts. It tells itself until when it does.
struct PublisherMigrationToken : JwtTokenAbstract {
    using JwtTokenAbstract::JwtTokenAbstract;
    // So does one that cannot be read.
    bool IsExpired() const override;
};

}  // namespace ZazaVediv::Framework
