#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Engine/Core/Callback.h"

namespace ZazaVediv::Framework {

// Whether an id may be read, and who forbids it.
struct AccessAuthorizationResult {
    bool authorized = true;
    std::optional<std::string> notAuthorizedBy;
};

// Where one id of the device comes from.
struct PersonalDataAccessProvider {
    using Completed = Engine::Callback<void(bool success, const std::string& error)>;

    std::string key;
    // The id, read anew at each call.
    std::function<std::optional<std::string>()> data;
    // Fetches what has to be there first; none for a provider that can answer at once.
    std::function<void(Completed)> initialize;
    AccessAuthorizationResult access;
};

}  // namespace ZazaVediv::Framework
