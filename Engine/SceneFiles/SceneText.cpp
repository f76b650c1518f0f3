/*
 * Splits the text of a scene file into a tree of lines, with the indent deciding what belongs to
 * what. Every line gives a kind and words with their place in the file; what these mean is left to
 * the caller. Rules of form are checked here, and a breach throws an error with file and line.
 */
#include "Engine/SceneFiles/SceneText.h"

#include <algorithm>
#include <set>

#include "Engine/Core/Error.h"

namespace Engine {
namespace {

constexpr int kStep = 2;  // blanks a level

// Takes one word off the front: up to the next blank, or to the closing quote of its value.
SceneWord TakeWord(std::string_view& text, SceneSpot spot) {
    SceneWord word;
    word.spot = spot;
    // "size=40,20" gives the key "size" and the value "40,20"; "off" is a key without a value.
    const size_t end = std::min(text.find_first_of(" ="), text.size());
    word.key = text.substr(0, end);
    text.remove_prefix(end);
    if (!text.starts_with('=')) return word;

    text.remove_prefix(1);
    word.hasValue = true;
    word.quoted = text.starts_with('"');
    if (!word.quoted) {
        const size_t blank = std::min(text.find(' '), text.size());
        word.value = text.substr(0, blank);
        text.remove_prefix(blank);
        return word;
    }
    size_t i = 1;
    // After a backslash, n is a new line and any other character stands for itself, so \" puts a
    // quote into the text.
    for (; i < text.size() && text[i] != '"'; ++i) {
        if (text[i] != '\\') {
            word.value += text[i];
        } else if (++i < text.size()) {
            word.value += text[i] == 'n' ? '\n' : text[i];
        }
    }
    if (i >= text.size()) spot.Fail("the text of \"" + word.key + "\" has no closing quote");
    text.remove_prefix(i + 1);
    return word;
}

void TakeWords(std::string_view text, SceneSpot spot, std::vector<SceneWord>& words) {
    while (true) {
        text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
        // "#" opens a comment only where a word would begin; within a value, as in color=#ff0000,
        // it is kept.
        if (text.empty() || text.starts_with('#')) return;
        words.push_back(TakeWord(text, spot));
        if (words.back().key.empty()) spot.Fail("a value without a name");
    }
}

}  // namespace

void SceneSpot::Fail(const std::string& what) const { throw ContentError(file ? *file : "?", line, what); }

std::vector<SceneLine> ReadSceneText(const std::string& file, std::string_view text) {
    // Spots point to the file name instead of copying it. Entries of a std::set do not move, so
    // the pointers hold as long as the program runs.
    static std::set<std::string> names;
    SceneSpot spot{&*names.insert(file).first, 0};

    std::vector<SceneLine> top;
    std::vector<std::vector<SceneLine>*> levels{&top};  // where a line of each depth goes
    while (!text.empty()) {
        ++spot.line;
        const size_t end = std::min(text.find('\n'), text.size());
        std::string_view line = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        if (line.ends_with('\r')) line.remove_suffix(1);
        if (line.find('\t') != line.npos) spot.Fail("tabs are not allowed, only blanks");

        const size_t indent = line.find_first_not_of(' ');
        if (indent == line.npos || line[indent] == '#') continue;
        line.remove_prefix(indent);
        if (line.starts_with(':')) {  // goes on with the line above
            if (top.empty()) spot.Fail("there is no line above to go on with");
            // The line above is the last one added at any depth, so follow the last child down.
            // Its own indent does not matter.
            SceneLine* above = &top.back();
            while (!above->below.empty()) above = &above->below.back();
            TakeWords(line.substr(1), spot, above->words);
            continue;
        }
        // Four blanks give depth 2, which is allowed only if the line before stood at depth 1 or
        // deeper.
        const size_t depth = indent / kStep;
        if (indent % kStep != 0 || depth >= levels.size()) {
            spot.Fail("the line must stand two blanks further in than the one it belongs to");
        }
        // Has to come before the new line is added: adding may move the lines of this level, and
        // pointers to the lists below them would no longer hold.
        levels.resize(depth + 1);
        SceneLine& added = levels.back()->emplace_back();
        added.spot = spot;
        TakeWords(line, spot, added.words);
        // There is a first word for certain, as blank lines and comments were skipped above.
        if (added.words.front().hasValue) spot.Fail("a line begins with its kind");
        added.kind = std::move(added.words.front().key);
        added.words.erase(added.words.begin());
        levels.push_back(&added.below);
    }
    return top;
}

}  // namespace Engine
