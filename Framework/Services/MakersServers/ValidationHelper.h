#pragma once

#include <string>

#include "Engine/Core/Error.h"

namespace ZazaVediv::Framework {

// Checks what the maker's servers would refuse anyway.
struct ValidationHelper {
    // Throws, naming the field, when it is empty.
    static void ValidateString(const std::string& value, const std::string& fieldName) {
        if (value.empty()) throw Engine::InvalidArgument(fieldName + " value is mandatory. But non-provided.");
    }
};

}  // namespace ZazaVediv::Framework
