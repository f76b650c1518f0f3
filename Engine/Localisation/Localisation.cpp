/*
 * Looks up the game's texts and writes numbers in the current language. One table, built on first
 * use, holds the terms of each language file and the index of the current one, on which lookups
 * and numbers depend. The fallback, the device's locale and the player's stored choice are tried
 * in turn, and the last that fits wins. A later change is stored first and then announced, so
 * listeners already read the new texts.
 */
#include "Engine/Localisation/Localisation.h"

#include <algorithm>
#include <set>
#include <unordered_map>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Assets.h"
#include "Engine/Graphics/Glyph.h"
#include "Engine/Localisation/Terms.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/PreferenceStore.h"

namespace Engine {
namespace {

constexpr const char* kChosen = "language";  // the entry that keeps the player's choice
constexpr const char* kFallback = "English";

// `names` and `languages` run in parallel: `current` and `fallback` are places in both.
struct Table {
    std::vector<std::string> names;
    std::vector<Terms> languages;
    size_t current = 0, fallback = 0;
    // Terms warned about already, whatever the language. Get returns references to them, which a
    // set keeps valid as it grows.
    std::set<std::string> missing;

    Table() {
        for (const std::string& file : Assets::List("Languages")) {
            const size_t begin = file.rfind('/') + 1;
            names.push_back(file.substr(begin, file.rfind('.') - begin));
            languages.push_back(ReadTerms(file));
        }
        if (names.empty()) throw ContentError("there are no files in Assets/Languages");
        // Without an English file this changes nothing, and place 0, the first file, becomes the
        // fallback.
        Choose(kFallback);
        fallback = current;
        // The underscore at the end lets only whole parts match: "zh_TW_" begins with "zh_TW_" and
        // "zh_", but not with "z_".
        const std::string device = Device::Instance().locale + "_";
        size_t fitting = 0;  // letters of the locale that says most: "zh_TW" goes before "zh"
        for (size_t i = 0; i < languages.size(); ++i) {
            for (const std::string& locale : Text::Split(languages[i]["locale"], ' ')) {
                if (locale.size() <= fitting || !device.starts_with(locale + "_")) continue;
                Choose(names[i]);
                fitting = locale.size();
            }
        }
        // Comes last so as to overrule the device; a name that is not in the list leaves the
        // language as it is.
        Choose(PreferenceStore::Instance().GetString(kChosen));
    }

    bool Choose(const std::string& name) {
        const auto at = std::ranges::find(names, name);
        if (at == names.end()) return false;
        current = static_cast<size_t>(at - names.begin());
        const std::string& locale = languages[current]["locale"];
        Glyph::language = locale.substr(0, locale.find(' '));
        return true;
    }
};

Table& TheTable() {
    static Table table;
    return table;
}

size_t EndOfDigits(std::string_view text, size_t begin = 0) {
    return std::min(text.find_first_not_of("0123456789", begin), text.size());
}

// Taken from an example: "1.000,5", or "10 000,5" where four digits stay together.
struct NumberStyle {
    size_t fewestWithGaps;  // digits
    std::string_view gap, point;

    // For "10 000,5" head is 2 and tail is 3: gaps from 5 digits on, " " as the gap and "," as the
    // point. Both are views into the example, which must outlive the style.
    explicit NumberStyle(std::string_view example) {
        const size_t head = EndOfDigits(example), tail = example.find("000", head);
        if (tail == example.npos || example.size() < tail + 5)
            throw ContentError("a language writes numbers like \"1,000.5\", and not \"" + std::string(example) + "\"");
        fewestWithGaps = head + 3;
        gap = example.substr(head, tail - head);
        point = example.substr(tail + 3, example.size() - tail - 4);
    }
};

}  // namespace

Event<> Localisation::OnChange;

const std::string& Localisation::Get(const std::string& term) {
    Table& table = TheTable();
    const Terms& terms = table.languages[table.current];
    if (const auto at = terms.find(term); at != terms.end()) return at->second;
    const auto [at, isNew] = table.missing.insert(term);
    if (isNew) Log::Warning("There is no text for \"{0}\" in {1}.", term, Language());
    const Terms& others = table.languages[table.fallback];
    const auto other = others.find(term);
    return other == others.end() ? *at : other->second;
}

std::string Localisation::Number(std::string_view text) {
    const Terms& terms = TheTable().languages[TheTable().current];
    const auto own = terms.find("number");
    const NumberStyle style(own == terms.end() ? std::string_view("1,000.5") : own->second);

    const size_t begin = text.starts_with('-') || text.starts_with('+') ? 1 : 0, end = EndOfDigits(text, begin);
    std::string written(text.substr(0, begin));
    for (size_t i = begin; i < end; ++i) {
        // For "-1234567" begin is 1 and end is 8; gaps come before i = 2 and i = 5, where 6 and 3
        // digits are left: "-1,234,567".
        const bool isNewGroup = i > begin && (end - i) % 3 == 0 && end - begin >= style.fewestWithGaps;
        if (isNewGroup) written += style.gap;
        written += text[i];
    }
    // A point is replaced only between digits, so "5." keeps its own. The rest of the text follows
    // unchanged.
    const bool hasDecimals = end > begin && text.substr(end).starts_with('.') && EndOfDigits(text, end + 1) > end + 1;
    if (hasDecimals) written += style.point;
    return written.append(text.substr(hasDecimals ? end + 1 : end));
}

const std::vector<std::string>& Localisation::Languages() { return TheTable().names; }
const std::string& Localisation::Language() { return TheTable().names[TheTable().current]; }

const std::string& Localisation::OwnName(const std::string& language) {
    const Table& table = TheTable();
    // A name that is not in the list gives the index past the end, and at() throws
    // std::out_of_range.
    const Terms& terms = table.languages.at(std::ranges::find(table.names, language) - table.names.begin());
    const auto name = terms.find("name");
    return name == terms.end() ? language : name->second;
}

void Localisation::SetLanguage(const std::string& name) {
    if (!TheTable().Choose(name)) return Log::Warning("There is no language \"{0}\".", name);
    PreferenceStore::Instance().SetString(kChosen, name);
    PreferenceStore::Instance().Save();
    OnChange.Raise();
}

}  // namespace Engine
