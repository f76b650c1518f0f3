#include "Engine/Localisation/Localisation.h"

#include <algorithm>
#include <set>
#include <unordered_map>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Assets.h"
#include "Engine/Localisation/Terms.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/PreferenceStore.h"

namespace Engine {
namespace {

constexpr const char* kChosen = "language";  // the entry that keeps the player's choice
constexpr const char* kFallback = "English";

struct Table {
    std::vector<std::string> names;
    std::vector<Terms> languages;
    size_t current = 0, fallback = 0;
    std::set<std::string> missing;

    Table() {
        for (const std::string& file : Assets::List("Languages")) {
            const size_t begin = file.rfind('/') + 1;
            names.push_back(file.substr(begin, file.rfind('.') - begin));
            languages.push_back(ReadTerms(file));
        }
        if (names.empty()) throw ContentError("there are no files in Assets/Languages");
        Choose(kFallback);
        fallback = current;
        size_t fitting = 0;  // letters of the locale that says most: "zh_TW" goes before "zh"
        for (size_t i = 0; i < languages.size(); ++i) {
            for (const std::string& locale : Text::Split(languages[i]["locale"], ' ')) {
                if (locale.size() <= fitting || !Device::Current().locale.starts_with(locale)) continue;
                current = i;
                fitting = locale.size();
            }
        }
        Choose(PreferenceStore::Device().GetString(kChosen));
    }

    bool Choose(const std::string& name) {
        const auto at = std::ranges::find(names, name);
        if (at == names.end()) return false;
        current = static_cast<size_t>(at - names.begin());
        return true;
    }
};

Table& TheTable() {
    static Table table;
    return table;
}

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

const std::vector<std::string>& Localisation::Languages() { return TheTable().names; }
const std::string& Localisation::Language() { return TheTable().names[TheTable().current]; }

const std::string& Localisation::OwnName(const std::string& language) {
    const Table& table = TheTable();
    const Terms& terms = table.languages.at(std::ranges::find(table.names, language) - table.names.begin());
    const auto name = terms.find("name");
    return name == terms.end() ? language : name->second;
}

void Localisation::SetLanguage(const std::string& name) {
    if (!TheTable().Choose(name)) return Log::Warning("There is no language \"{0}\".", name);
    PreferenceStore::Device().SetString(kChosen, name);
    PreferenceStore::Device().Save();
    OnChange.Raise();
}

}  // namespace Engine
