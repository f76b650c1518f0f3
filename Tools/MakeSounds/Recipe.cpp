/*
 * Turns the words of a recipe line into a Line whose fields are Measures. ReadLine splits the text
 * at blanks, looks each "name=value" up in a table of member pointers and hands the value to
 * ReadMeasure, which asks HalfTones when it meets a note name. What cannot be read throws
 * FormatError.
 */
#include "Tools/MakeSounds/Recipe.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"

using namespace Engine;

// The place in the string is the answer, so the blanks stand for the black keys, and a blank as
// note has to be refused apart.
int HalfTones(char note) {
    constexpr std::string_view kNotes = "C D EF G A B";
    const size_t at = kNotes.find(note);
    if (note == ' ' || at == kNotes.npos) throw FormatError(std::string("there is no note \"") + note + "\"");
    return static_cast<int>(at);
}

Measure ReadMeasure(const std::string& text) {
    if (const auto number = Text::ToNumber(text)) return {static_cast<float>(*number)};
    if (text[0] == 'x') {
        if (const auto times = Text::ToNumber(text.substr(1))) return {static_cast<float>(*times), true};
    }
    const bool isSharp = text.size() == 3 && text[1] == '#';
    const auto octave = Text::ToInteger(text.substr(isSharp ? 2 : 1));
    if (!octave) throw FormatError("\"" + text + "\" is no note or number");
    // Counted from A4, which is 440 Hz and 9 half tones above C4: "C5" gives 12 + 0 - 9 = 3, so
    // about 523 Hz.
    const auto fromA4 = static_cast<float>((*octave - 4) * 12 + HalfTones(text[0]) + isSharp - 9);
    return {440 * std::exp2(fromA4 / 12)};
}

Line ReadLine(std::string_view text) {
    using Field = std::pair<std::string_view, Measure Line::*>;
    static constexpr std::array kFields = {
        Field{"at", &Line::at},         Field{"length", &Line::length}, Field{"from", &Line::from},
        Field{"to", &Line::to},         Field{"bend", &Line::bend},     Field{"volume", &Line::volume},
        Field{"attack", &Line::attack}, Field{"fall", &Line::fall},     Field{"cut", &Line::cut},
        Field{"cutto", &Line::cutto},   Field{"wobble", &Line::wobble}, Field{"side", &Line::side},
        Field{"wide", &Line::wide},     Field{"step", &Line::step},     Field{"octave", &Line::octave}};
    Line line;
    for (const std::string& word : Text::Split(text, ' ')) {
        const size_t equals = word.find('=');
        if (word.empty()) continue;
        if (line.what.empty()) line.what = word;
        else if (equals == word.npos) line.notes.push_back(word);
        else {
            const auto field = std::ranges::find(kFields, word.substr(0, equals), &Field::first);
            if (field == kFields.end()) throw FormatError("there is no \"" + word.substr(0, equals) + "\"");
            line.*field->second = ReadMeasure(word.substr(equals + 1));
        }
    }
    // The whole measure is copied, with its "x", so a pitch without a goal stays where it is. A
    // written 0 counts as left out.
    if (line.to.number == 0) line.to = line.from;
    if (line.cutto.number == 0) line.cutto = line.cut;
    return line;
}
