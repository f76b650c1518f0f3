#pragma once

#include <string>

#include "Engine/Core/Event.h"
#include "Engine/Core/Text.h"

namespace ZazaVediv::Framework {

// The texts of the privacy dialogs: a file of Assets/Privacy/Phrases for each language. Where there is none, the texts
// are English.
class Translator {
  public:
    // Speaks the language of the game from now on, whatever the player chooses.
    static void FollowGame();
    // By the system's name for it, "ChineseSimplified". What is no such name changes nothing.
    static void SwitchTranslationViaSystemLanguage(const std::string& systemLanguage);
    static Engine::Event<> OnLanguageChanged;

    // The text of that phrase with its placeholders filled. A missing phrase gives its name and arguments in braces, so
    // that somebody notices.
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
    static void SwitchTo(const std::string& wanted);
    static std::string Find(const std::string& phrase, size_t arguments);
};

}  // namespace ZazaVediv::Framework
