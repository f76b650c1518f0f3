/*
 * Joins and cuts pieces of SQL while keeping the recorded place of each parameter on its ? in the
 * text. Add moves the places when a piece is appended, WithoutLeadingOperator moves them back when
 * the front is cut, and ToText relies on them to write the values in.
 */
#include "Framework/Services/Persistence/Sqlite/SqliteCommand.h"

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Text.h"

namespace ZazaVediv::Framework::Sqlite {
namespace {

std::string Literal(const SqliteValue& value) {
    if (value.IsNull()) return "NULL";
    if (const auto* text = std::get_if<std::string>(&value)) return "'" + Engine::Text::Replace(*text, "'", "''") + "'";
    if (const auto* number = std::get_if<double>(&value)) return Engine::Text::Of(*number);
    return std::to_string(std::get<int64_t>(value));
}

}  // namespace

// The largest unit comes first, so sorting the text also sorts by time.
SqliteValue::SqliteValue(const Engine::DateTime& moment) : variant(moment.Format("yyyy-MM-dd HH:mm:ss")) {}

SqliteCommand SqliteCommand::Join(const std::vector<SqliteCommand>& parts, std::string_view separator) {
    SqliteCommand joined;
    for (const SqliteCommand& part : parts) {
        // Compares addresses and not contents, so that a part equal to the first still gets its
        // separator.
        if (&part != &parts.front()) joined.Add(separator);
        joined.Add(part);
    }
    return joined;
}

void SqliteCommand::Add(const SqliteCommand& part) {
    // Has to run before the text grows: a ? at place 4 of a part that is added to 6 characters
    // moves to 10.
    for (const auto& [place, value] : part._parameters) _parameters.push_back({_text.size() + place, value});
    _text += part._text;
}

std::string SqliteCommand::ToText() const {
    std::string text;
    size_t end = 0;
    for (const auto& [place, value] : _parameters) {
        // Only recorded places are replaced, so a ? inside a quoted text of the command stays.
        text.append(_text, end, place - end).append(Literal(value));
        end = place + 1;
    }
    return text.append(_text, end);
}

SqliteCommand SqliteCommand::WithoutLeadingOperator() const {
    std::string_view rest = Engine::Text::Trim(_text);
    for (const std::string_view word : {"AND", "OR"}) {
        const std::string_view after = rest.starts_with(word) ? rest.substr(word.size()) : std::string_view();
        const std::string_view trimmed = Engine::Text::Trim(after);
        // An operator counts only with white space behind it, so ORDER is not cut to DER.
        if (trimmed.size() == after.size()) continue;
        rest = trimmed;
        break;
    }
    SqliteCommand command;
    if (rest.empty()) return command;
    const auto start = static_cast<size_t>(rest.data() - _text.data());
    // In "AND level != ?" the place 13 less the start 4 gives 9, where the ? now stands.
    for (const auto& [place, value] : _parameters) command._parameters.push_back({place - start, value});
    command._text = rest;
    return command;
}

}  // namespace ZazaVediv::Framework::Sqlite
