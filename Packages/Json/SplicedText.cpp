/*
 * Walks once over ready-made JSON, drops the blanks outside strings and appends the rest to the
 * writer's text, throwing at the first sign it rejects. Write hands each sign to a handler chosen
 * by flags: in a number, in an escape, in a string, or else outside. What may follow is judged
 * mostly by _previous and by the writer's stack of open groups. That stack is shared, so a group
 * opened in a piece can be closed later by the writer. Signs written before a fault stay in the
 * text.
 */
#include "Packages/Json/SplicedText.h"

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Packages/Json/JsonString.h"

namespace Tarvo::Core::JsonUtil {

using Engine::Text::Format;

namespace {

bool IsBlank(char sign) { return sign == ' ' || sign == '\t' || sign == '\n' || sign == '\r'; }
bool IsDigit(char sign) { return sign >= '0' && sign <= '9'; }
// The cast matters where char is signed: UTF-8 bytes from 0x80 up would be negative there and
// count as control signs.
bool IsControl(char sign) { return static_cast<unsigned char>(sign) < 0x20; }

}  // namespace

bool SplicedText::ClosesValue(char sign) {
    // The letter e ends true and false, and l ends null. A quote counts as the end of a string, so
    // the answer has no meaning inside one.
    return IsDigit(sign) || std::string_view("]}\"el").find(sign) != std::string_view::npos;
}

void SplicedText::Write() {
    for (_index = 0; _index < _text.size(); ++_index) {
        const char sign = _text[_index];
        // The order counts: _inString stays set during an escape, so _inEscape has to be asked
        // first.
        if (_inNumber) InNumber(sign);
        else if (_inEscape) Escaped(sign);
        else if (_inString) InString(sign);
        else Outside(sign);
    }
    // A number has no closing sign of its own, so one that runs to the end of the text is checked
    // here.
    if (_inNumber) EndNumber();
    if (_inString)
        throw Engine::InvalidArgument(Format("String unterminated in serialized JSON string.  String: {0}", _text));
    if (_previous == ',')
        throw Engine::InvalidArgument(Format("Ending comma in serialized JSON string.  String: {0}", _text));
}

void SplicedText::InNumber(char sign) {
    if (IsBlank(sign)) return EndNumber();
    if (sign == ',' || sign == ']' || sign == '}') {
        // These signs end the number and also have a meaning themselves, so they are handled again
        // as outside signs: in `[1]` the bracket closes the array.
        EndNumber();
        return Outside(sign);
    }
    if (sign == '+' || sign == '-') {
        if (_previous != 'e' && _previous != 'E') {
            Fail(
                "Serialized json string has {0} not at beginning or immediately after exponent at index {1}.  String: "
                "{2}",
                sign, _index);
        }
    } else if (sign == '.') {
        if (_hasDecimal || _hasExponent) {
            Fail("Serialized json string has an unexpected decimal at index {0}.  String: {1}", _index);
        }
        _hasDecimal = true;
    } else if (sign == 'e' || sign == 'E') {
        if (_hasExponent) {
            Fail("Serialized JSON string has a number with multiple exponents at index {0}.  String: {1}", _index);
        }
        _hasExponent = true;
    } else if (!IsDigit(sign)) {
        Fail("Unexpected character {0} in serialized JSON string at index {1}.  String: {2}", sign, _index);
    }
    Put(sign);
}

void SplicedText::EndNumber() {
    // A digit has to come last, so `-`, `1.` and `1e` fail here. The index is one back, at the
    // sign that was written last.
    if (!IsDigit(_previous)) {
        Fail("Unexpected character {0} in serialized JSON string at index {1}.  String: {2}", _previous, _index - 1);
    }
    _inNumber = false;
}

void SplicedText::InString(char sign) {
    if (IsControl(sign)) {
        throw Engine::InvalidArgument(
            Format("Unescaped control character {0} found in JSON string at index {1}.  String: {2}",
                   static_cast<int>(sign), _index, _text));
    }
    if (sign == '"') _inString = false;
    _inEscape = sign == '\\';
    Put(sign);
}

void SplicedText::Escaped(char sign) {
    if (std::string_view("\"/\\bfnrtu").find(sign) == std::string_view::npos) {
        Fail("Unexpected escape sequence \\{0} in JSON string at index {1}.  String: {2}", sign, _index - 1);
    }
    if (sign == 'u') {
        if (_index + 5 >= _text.size()) {
            Fail(
                "Unexpected end of string where hex digit is expected in serialized JSON string at index {0}.  String: "
                "{1}",
                _index);
        }
        for (size_t i = _index + 1; i <= _index + 4; ++i) {
            if (JsonString::ParseHexDigit(_text[i]) >= 0) continue;
            Fail(
                "Unexpected character {0} where hex digit expected in serialized JSON string at index {1}.  String: "
                "{2}",
                _text[i], i);
        }
    }
    _inEscape = false;
    Put(sign);
}

void SplicedText::Outside(char sign) {
    if (IsBlank(sign)) return;
    switch (sign) {
        case '"':
            if (ClosesValue(_previous)) {
                Fail("Unexpected string start in serialized json string at index {0}.  String: {1}", _index);
            }
            _inString = true;
            return Put(sign);
        case ',':
            if (!ClosesValue(_previous)) {
                Fail("Unexpected comma in serialized JSON string at index {0}.  String: {1}", _index);
            }
            Put(sign);
            // NewLine writes past Put, so _previous stays the comma and the checks for an ending
            // comma still see it.
            return _writer.NewLine();
        case ':':
            // With no group open a key is let through, so that a piece can consist of members
            // alone, such as `"a":1`. Inside an array it fails.
            if (_previous != '"' || (!_writer._groups.empty() && _writer._groups.back() != GroupType::Object)) {
                Fail("Unexpected colon not after a string terminator for an object key at index {0}.  String: {1}",
                     _index);
            }
            return Put(sign);
        case '[':
            return Begin(GroupType::Array, sign,
                         "Unexpected array start in serialized JSON string at index {0}.  String: {1}");
        case '{':
            return Begin(GroupType::Object, sign,
                         "Unexpected object start in serialized JSON string at index {0}.  String: {1}");
        case ']':
            return End(GroupType::Array, sign,
                       "Serialized JSON string will unexpectedly terminate an array at index {0}.  String: {1}");
        case '}':
            return End(GroupType::Object, sign,
                       "Serialized JSON string will unexpectedly terminate an object at index {0}.  String: {1}");
        case 'f': return Word("false");
        case 'n': return Word("null");
        case 't': return Word("true");
        default: break;
    }
    if (sign != '-' && !IsDigit(sign)) {
        Fail("Unexpected character '{0}' in serialized JSON string at index {1}.  String: {2}", sign, _index);
    }
    if (ClosesValue(_previous)) {
        Fail("Unexpected number start {0} in serialized json string at index {1}.  String: {2}", sign, _index);
    }
    _inNumber = true;
    _hasDecimal = _hasExponent = false;
    Put(sign);
}

void SplicedText::Word(std::string_view word) {
    if (ClosesValue(_previous) || _text.substr(_index, word.size()) != word) {
        Fail("Unexpected token in serialized JSON string at index {0}.  String: {1}", _index);
    }
    for (const char sign : word) Put(sign);
    // Stops on the word's last letter, as the loop in Write adds one more: for `true` at 4 the
    // index becomes 7 and the loop goes on at 8.
    _index += word.size() - 1;
}

void SplicedText::Begin(GroupType group, char sign, const char* fault) {
    if (ClosesValue(_previous)) Fail(fault, _index);
    Put(sign);
    // Pushed before the line break, so that the content is indented one step deeper. End pops
    // first, so that its bracket lines up with the outer level.
    _writer._groups.push_back(group);
    _writer.NewLine();
}

void SplicedText::End(GroupType group, char sign, const char* fault) {
    auto& groups = _writer._groups;
    // `[1,]` and `{"a":}` fail by the sign before the bracket, while `[]` passes.
    if (groups.empty() || groups.back() != group || _previous == ':' || _previous == ',') Fail(fault, _index);
    groups.pop_back();
    _writer.NewLine();
    Put(sign);
}

void SplicedText::Put(char sign) {
    *_writer._writer += sign;
    _previous = sign;
}

void SplicedText::Fail(std::string_view message, size_t index) const {
    throw Engine::InvalidArgument(Format(message, index, _text));
}

void SplicedText::Fail(std::string_view message, char sign, size_t index) const {
    throw Engine::InvalidArgument(Format(message, std::string_view(&sign, 1), index, _text));
}

}  // namespace Tarvo::Core::JsonUtil
