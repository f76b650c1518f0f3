#pragma once

#include <string>
#include <string_view>

#include "Engine/Core/Text.h"

namespace ZazaVediv::Framework {

// The texts of the privacy dialogs in the language of the player's device: a file of Assets/Privacy/Phrases, named
// after the language. Where there is none, the texts are English.
class Translator {
  public:
    // By the system's name for it, "German".
    static void SwitchTranslationViaSystemLanguage(std::string_view systemLanguage);

    // The text of that phrase with its placeholders filled. One that is missing comes back in braces, with what it was
    // to hold, to be seen.
    template <class... Args>
    static std::string GetPhrase(const std::string& phrase, const Args&... args) {
        return Engine::Text::Format(Find(phrase, sizeof...(args)), args...);
    }

    // Where "TermsOfService" or another page of Assets/Privacy/Pages lies in the same language, else the English one.
    static std::string PageFile(const std::string& name);

    // Takes texts from a server in the place of ours, until the language changes:
    //
    //     {"languageText": {"language": "German", "Notice_Title": "Hinweis"}}
    static void SetTranslationsFromJson(const std::string& json);

  private:
    static std::string Find(const std::string& phrase, size_t arguments);
};

}  // namespace ZazaVediv::Framework
