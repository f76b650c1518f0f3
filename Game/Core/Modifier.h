#pragma once

#include <string>

#include "Engine/Core/Format.h"
#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

// One step of a growth formula: from this level on a value is multiplied or added to with every level.
struct Modifier {
    int fromLevel = 0;
    std::string action;  // "multiply"; anything else adds
    float value = 0;

    std::string ToText() const {
        return Engine::Text::Format("FromLevel: {0}; action: {1}; value: {2}", fromLevel, action, value);
    }

    FIELDS(Modifier, fromLevel, action, value)
};

}  // namespace ZazaVediv::Plonko
