#pragma once

#include <string>

#include "Engine/Records/Json.h"

namespace ZazaVediv::Framework {

// Any JSON value as a text: a text as it is, all else as JSON writes it, and nothing for a null.
inline std::string TextForm(const Engine::JsonText& value) {
    const bool isNested = value.text.starts_with('{') || value.text.starts_with('[');
    return isNested ? value.text : Engine::FromJson<std::string>(value.text);
}

}  // namespace ZazaVediv::Framework
