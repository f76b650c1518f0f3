#include "Engine/Platform/SaveHistory.h"

#include <algorithm>
#include <cctype>

#include "Engine/Core/Text.h"

namespace Engine {

// Files are named after the computers, and the text may come from anywhere.
static bool IsName(const std::string& word) {
    return !word.empty() &&
           std::ranges::all_of(word, [](unsigned char letter) { return std::isalnum(letter) || letter == '-'; });
}

SaveHistory::SaveHistory(std::string_view text) {
    const std::vector<std::string> words = Text::Split(text, ' ');
    for (size_t i = 0; i + 1 < words.size(); i += 2) {
        if (IsName(words[i])) _computers.push_back({words[i], Text::ToInteger(words[i + 1]).value_or(0)});
    }
}

std::string SaveHistory::ToText() const {
    std::vector<std::string> words;
    for (const Computer& each : _computers) words.insert(words.end(), {each.name, std::to_string(each.saves)});
    return Text::Join(words, " ");
}

int64_t SaveHistory::SavesOf(const std::string& computer) const {
    const auto found = std::ranges::find(_computers, computer, &Computer::name);
    return found == _computers.end() ? 0 : found->saves;
}

void SaveHistory::Add(const std::string& computer) {
    const int64_t saves = SavesOf(computer) + 1;
    std::erase_if(_computers, [&](const Computer& each) { return each.name == computer; });
    _computers.insert(_computers.begin(), {computer, saves});
}

void SaveHistory::Learn(const SaveHistory& other) {
    for (const Computer& theirs : other._computers) {
        const auto ours = std::ranges::find(_computers, theirs.name, &Computer::name);
        if (ours == _computers.end()) _computers.push_back(theirs);
        else ours->saves = std::max(ours->saves, theirs.saves);
    }
}

bool SaveHistory::Knows(const SaveHistory& other) const {
    return std::ranges::all_of(other._computers,
                               [&](const Computer& theirs) { return SavesOf(theirs.name) >= theirs.saves; });
}

}  // namespace Engine
