#pragma once

#include <string>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Text.h"

namespace ZazaVediv::Framework {

// What the maker calls his environments.
enum class QEnvironment { Development, Staging, Production };

// "production".
inline std::string ToStringValue(QEnvironment value) { return Engine::Text::Lower(Engine::EnumName(value)); }

}  // namespace ZazaVediv::Framework
