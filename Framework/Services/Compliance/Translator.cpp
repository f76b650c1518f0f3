#include "Framework/Services/Compliance/Translator.h"

#include <optional>

#include "Engine/Files/Assets.h"
#include "Engine/Localisation/Terms.h"

namespace ZazaVediv::Framework {
namespace {

struct Table {
    std::string language = "English";
    std::optional<Engine::Terms> phrases;  // read when the first one is needed: most players see none
};
Table table;

std::string FileOf(std::string_view language) { return "Privacy/Phrases/" + std::string(language) + ".txt"; }

}  // namespace

void Translator::SwitchTranslationViaSystemLanguage(std::string_view systemLanguage) {
    table = {};
    if (Engine::Assets::Find(FileOf(systemLanguage))) table.language = systemLanguage;
}

std::string Translator::Find(const std::string& phrase) {
    if (!table.phrases) table.phrases = Engine::ReadTerms(FileOf(table.language));
    const auto found = table.phrases->find(phrase);
    return found == table.phrases->end() ? "{" + phrase + "}" : found->second;
}

}  // namespace ZazaVediv::Framework
