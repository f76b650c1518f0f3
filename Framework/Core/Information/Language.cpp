/*
 * Looks up languages in one small table, from a language to its own name and from a system code to
 * a language. Both directions share one search that falls back to the first row, so Language::None
 * gives "English".
 */
#include "Framework/Core/Information/Language.h"

namespace ZazaVediv::Framework {
namespace {

struct LanguageRow {
    Language language;
    std::string_view code;
    std::string_view name;
};
// English must stay the first row, since Find returns kLanguages[0] when nothing matches.
constexpr LanguageRow kLanguages[] = {
    {Language::EN, "en", "English"},  // the one for all that are not here
    {Language::DE, "de", "Deutsch"},  {Language::ES, "es", "Español"},           {Language::FR, "fr", "Français"},
    {Language::IT, "it", "Italiano"}, {Language::PT_BR, "pt", "Português (BR)"}, {Language::RU, "ru", "русский язык"},
    {Language::TR, "tr", "Türkçe"},
};

template <class Value>
const LanguageRow& Find(Value LanguageRow::*column, Value value) {
    for (const LanguageRow& row : kLanguages) {
        if (row.*column == value) return row;
    }
    return kLanguages[0];
}

}  // namespace

std::string_view LanguageExtensions::GetName(Language language) { return Find(&LanguageRow::language, language).name; }
Language LanguageExtensions::ToLanguage(std::string_view systemLanguage) {
    return Find(&LanguageRow::code, systemLanguage).language;
}

}  // namespace ZazaVediv::Framework
