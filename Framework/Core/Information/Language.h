#pragma once

#include <string_view>

namespace ZazaVediv::Framework {

enum class Language { None, DE, EN, ES, FR, IT, PT_BR, RU, TR };

class LanguageExtensions {
  public:
    // The language's own name for itself.
    static std::string_view GetName(Language language);
    // By the system's two-letter code; English when the language is none of ours.
    static Language ToLanguage(std::string_view systemLanguage);
};

}  // namespace ZazaVediv::Framework
