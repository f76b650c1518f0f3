#pragma once

#include <string>
#include <string_view>

#include "Engine/Core/Base64.h"

namespace ZazaVediv::Framework {

class StringExtensions {
  public:
    // ASCII only. An empty text is neither.
    static bool IsAlpha(std::string_view input);
    static bool IsAlphaNumeric(std::string_view input);
    static bool IsAlphaNumericWithUnderscore(std::string_view input);

    static std::string ToBase64(std::string_view input) { return Engine::ToBase64(input); }
    // Throws for a text that is no Base64.
    static std::string FromBase64(std::string_view base64) { return Engine::FromBase64(base64); }
    // The form for addresses: "-" and "_" for "+" and "/", no padding.
    static std::string Base64ToUrl(std::string base64);
};

}  // namespace ZazaVediv::Framework
