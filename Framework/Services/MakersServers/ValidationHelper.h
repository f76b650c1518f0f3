#pragma once

#include <string>

#include "Engine/Core/Error.h"

namespace ZazaVediv::Framework {

struct ValidationException : Engine::InvalidArgument {
    explicit ValidationException(const std::string& fieldName)
        : InvalidArgument(fieldName + " value is mandatory. But non-provided."), FieldName(fieldName) {}

    const std::string FieldName;
};

// Checks what the maker's servers would refuse anyway.
struct ValidationHelper {
    // Throws a ValidationException when it is empty.
    static void ValidateString(const std::string& value, const std::string& fieldName) {
        if (value.empty()) throw ValidationException(fieldName);
    }
};

}  // namespace ZazaVediv::Framework
