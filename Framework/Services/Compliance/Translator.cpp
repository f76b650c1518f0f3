/*
 * Holds the phrases of one language at a time for the privacy dialogs. SwitchTo picks the language
 * and drops the loaded phrases, Phrases reads them again on first use, and Find looks them up. The
 * table is shared by the whole program and has no lock.
 */
#include "Framework/Services/Compliance/Translator.h"

#include <map>
#include <optional>

#include "Engine/Files/Assets.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Localisation/Terms.h"
#include "Engine/Records/Json.h"
#include "Framework/Core/Information/DeviceInfo.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {
namespace {

struct Table {
    std::string language = "English";
    std::optional<Engine::Terms> phrases;  // read when the first one is needed: most players see none
};
Table table;

std::string FileOf(const std::string& language) { return "Privacy/Phrases/" + language + ".txt"; }

Engine::Terms& Phrases() {
    if (!table.phrases) table.phrases = Engine::ReadTerms(FileOf(table.language));
    return *table.phrases;
}

struct LanguageContent {
    std::map<std::string, std::string> languageText;

    FIELDS(LanguageContent, languageText)
};

}  // namespace

Engine::Event<> Translator::OnLanguageChanged;

void Translator::SwitchTo(const std::string& wanted) {
    // A language without a file of phrases becomes English.
    const std::string language = Engine::Assets::Find(FileOf(wanted)) ? wanted : "English";
    // Leaving here also keeps phrases that SetTranslationsFromJson has replaced; a real switch
    // loses them.
    if (language == table.language) return;
    table = {.language = language};
    // Raised after the table has changed, so listeners already get the new language.
    OnLanguageChanged.Raise();
}

void Translator::FollowGame() {
    const auto follow = [] {
        std::string language = Engine::Localisation::Language();
        std::erase_if(language, [](char c) { return c == ' ' || c == '(' || c == ')'; });  // "Chinese (Simplified)"
        SwitchTo(language);
    };
    // Being static, it is subscribed once, however often this is called; the language is still
    // applied on each call.
    static const Engine::Connection following = Engine::Localisation::OnChange.Subscribe(nullptr, follow);
    follow();
}

void Translator::SwitchTranslationViaSystemLanguage(const std::string& systemLanguage) {
    if (DeviceInfo::IsSystemLanguage(systemLanguage)) SwitchTo(systemLanguage);
}

std::string Translator::PageFile(const std::string& name) {
    const auto in = [&](const std::string& language) { return "Privacy/Pages/" + language + "/" + name + ".html"; };
    // Checked apart from the phrases: a language can have those and still show the English page.
    return Engine::Assets::Find(in(table.language)) ? in(table.language) : in("English");
}

void Translator::SetTranslationsFromJson(const std::string& json) {
    const auto texts = Engine::FromJson<LanguageContent>(json).languageText;
    // Throws if the entry is missing.
    const std::string& language = texts.at("language");
    // Has to come before the loop, since a switch would throw the replaced texts away.
    if (language != table.language) SwitchTranslationViaSystemLanguage(language);
    for (const auto& [phrase, text] : texts) {
        if (phrase == "language") continue;
        // Replaces known phrases but adds none.
        const auto found = Phrases().find(phrase);
        if (found != Phrases().end()) found->second = text;
        else Logger::Of<Translator>().Warn("Key is not exists in translation: {0}", phrase);
    }
}

std::string Translator::Find(const std::string& phrase, size_t arguments) {
    const auto found = Phrases().find(phrase);
    if (found != Phrases().end()) return found->second;
    if (arguments == 0) return "{" + phrase + "}";
    // For the phrase "Title" with two arguments this gives "{{Title with ARGS: [ {0}, {1} ]}}", so
    // a missing phrase can be seen on the screen.
    std::string places;
    for (size_t i = 0; i < arguments; ++i) places += (i ? ", {" : " {") + std::to_string(i) + "}";
    return "{{" + phrase + " with ARGS: [" + places + " ]}}";
}

}  // namespace ZazaVediv::Framework
