/*
 * Reads JSON by moving a cursor through the text; a tree of values is built only by
 * ReadDictionary, ReadList and ReadObject. Next skips blanks, consumes one character and looks up
 * its token in a table. The Read methods check that token and pass on to a Parse method, which
 * starts from _tokenPosition and leaves _position behind what it read. A Parse method therefore
 * has to follow the Next that found its token. ThrowError adds the place and the last token to its
 * message.
 */
#include "Packages/Json/JsonReader.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <charconv>
#include <nlohmann/json.hpp>

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Engine/Records/MemberPlaces.h"

namespace Tarvo::Core::JsonUtil {

using Engine::Text::Format;
using Value = nlohmann::ordered_json;

namespace {

// Words are judged by their first letter alone; ParseNull and ParseBool compare the rest.
constexpr JsonToken CharToToken(char unit) {
    switch (unit) {
        case '"': return JsonToken::String;
        case ',': return JsonToken::Comma;
        case ':': return JsonToken::Colon;
        case '[': return JsonToken::ArrayBegin;
        case ']': return JsonToken::ArrayEnd;
        case '{': return JsonToken::ObjectBegin;
        case '}': return JsonToken::ObjectEnd;
        case 'f': return JsonToken::False;
        case 'n': return JsonToken::Null;
        case 't': return JsonToken::True;
        case '-': return JsonToken::Number;
        case ' ': return JsonToken::Whitespace;
        default:
            if (unit >= '0' && unit <= '9') return JsonToken::Number;
            return unit >= '\t' && unit <= '\r' ? JsonToken::Whitespace : JsonToken::Undefined;
    }
}

// Filled at compile time, so that a character costs one array access. Bytes from 128 on become
// Undefined, whether char is signed or not.
constexpr auto kTokenLookup = [] {
    std::array<JsonToken, 256> tokens{};
    for (size_t unit = 0; unit < tokens.size(); ++unit) tokens[unit] = CharToToken(static_cast<char>(unit));
    return tokens;
}();
// Without the cast a negative char would become a huge index.
JsonToken TokenOf(char unit) { return kTokenLookup[static_cast<unsigned char>(unit)]; }

// What may follow a number.
constexpr JsonToken kWordBreak = JsonToken::Whitespace | JsonToken::ObjectBegin | JsonToken::ObjectEnd |
                                 JsonToken::ArrayBegin | JsonToken::ArrayEnd | JsonToken::Comma | JsonToken::Colon |
                                 JsonToken::String;

}  // namespace

std::string ToString(JsonToken token) {
    static constexpr const char* kNames[] = {"Whitespace",  "Null",      "True",       "False",    "String", "Number",
                                             "ObjectBegin", "ObjectEnd", "ArrayBegin", "ArrayEnd", "Colon",  "Comma"};
    std::string names;
    for (size_t bit = 0; bit < std::size(kNames); ++bit) {
        // The names stand in the order of the bits, so that 1 << bit finds its name: Number | Null
        // is 32 + 2 and gives "Null, Number".
        if (token & static_cast<JsonToken>(1 << bit)) names += (names.empty() ? "" : ", ") + std::string(kNames[bit]);
    }
    return names.empty() ? "Undefined" : names;
}

TextLocation TextLocation::Create(std::string_view text, size_t offset, size_t position, size_t contextSize) {
    position = std::min(position, text.size());
    TextLocation location{std::string(text), static_cast<int32_t>(position), 0, 0, {}};
    const std::string_view before = text.substr(offset, position - offset);
    location.Line = static_cast<int32_t>(std::ranges::count(before, '\n'));
    location.Column = static_cast<int32_t>(before.size() - (before.rfind('\n') + 1));
    // The inner min keeps the unsigned difference from wrapping: with a contextSize of 32,
    // position 10 gives 10 - 10 = 0 and position 40 gives 40 - 32 = 8.
    const size_t from = std::max(position - std::min(position, contextSize), offset);
    const size_t to = std::min(position + contextSize, text.size());
    location.Context = text.substr(from, to - from);
    if (position < to) location.Context.insert(position - from, "^");
    std::ranges::replace_if(
        location.Context, [](char unit) { return unit == '\n' || unit == '\t'; }, ' ');
    return location;
}

std::string TextLocation::ToString() const { return Format("({0},{1}) {2}", Column, Line, Context); }

// One level more of what calls itself for each; a text of a million brackets ends in an error.
struct JsonReader::Deeper {
    explicit Deeper(JsonReader& reader) : _depth(reader._depth) {
        constexpr int kDeepest = 100;
        // The level 100 still passes and 101 throws. The destructor does not run after a throw
        // from here, so _depth then stays raised.
        if (++_depth > kDeepest) reader.ThrowError("The text is nested too deeply");
    }
    ~Deeper() { --_depth; }

  private:
    int& _depth;
};

void JsonReader::ThrowError(const std::string& message) {
    // Both ends are held within the text, because substr throws for a start beyond it and the
    // length must not wrap below zero.
    const size_t end = std::min(_position, _string.size());
    const std::string_view last = _string.substr(std::min(_tokenPosition, end), end - std::min(_tokenPosition, end));
    throw ParseException(message, TextLocation::Create(_string, 0, _position, 32), std::string(last));
}

char JsonReader::At(size_t position) const {
    // The operator [] of a string_view checks nothing. The loops over blanks and digits have no
    // bound of their own and rely on this throw to end.
    if (position >= _string.size()) throw std::out_of_range("The JSON text ends too early");
    return _string[position];
}

// Walks on a copy of the position, so that Next finds the same token again.
JsonToken JsonReader::Peek() const {
    size_t position = _position;
    while (TokenOf(At(position)) == JsonToken::Whitespace) ++position;
    return TokenOf(_string[position]);
}

JsonToken JsonReader::Next() {
    while (TokenOf(At(_position)) == JsonToken::Whitespace) ++_position;
    _tokenPosition = _position++;
    return TokenOf(_string[_tokenPosition]);
}

void JsonReader::Expect(JsonToken actual, JsonToken expected) {
    if (actual & expected) return;
    ThrowError(Format("Unexpected token '{0}' expected '{1}'", ToString(actual), ToString(expected)));
}

bool JsonReader::ReadStart(JsonToken begin) {
    const JsonToken token = Next();
    Expect(token, begin | JsonToken::Null);
    // Next has consumed a bracket whole, but only the "n" of a null; ParseNull takes the rest.
    if (token == JsonToken::Null) ParseNull();
    return token == begin;
}

std::optional<JsonString> JsonReader::ReadKey() {
    JsonToken token = Next();
    if (token == JsonToken::ObjectEnd) return std::nullopt;
    // One comma is passed over, even before the first member. Behind it only a name will do, so
    // {"a":1,} throws at the closing brace.
    if (token == JsonToken::Comma) token = Next();
    Expect(token, JsonToken::String);
    const JsonString key = ParseJsonString();
    Expect(Next(), JsonToken::Colon);
    return key;
}

bool JsonReader::ReadArrayInitial() {
    // Only a look ahead, since the first token of an element has to stay for the call that reads
    // the element.
    if (Peek() != JsonToken::ArrayEnd) return true;
    Next();
    return false;
}

bool JsonReader::ReadArrayNext() {
    const JsonToken token = Next();
    if (token == JsonToken::ArrayEnd) return false;
    // The comma belongs to no element and may be consumed. For "[1,]" the answer is true, and
    // ReadObject then throws at the bracket.
    Expect(token, JsonToken::Comma);
    return true;
}

void JsonReader::ReadNull() {
    Expect(Next(), JsonToken::Null);
    ParseNull();
}

std::optional<double> JsonReader::ReadDouble() {
    const JsonToken token = Next();
    Expect(token, JsonToken::Number | JsonToken::Null);
    if (token == JsonToken::Number) return ParseNumber();
    ParseNull();
    return std::nullopt;
}

std::optional<int32_t> JsonReader::ReadInt() {
    const auto number = ReadDouble();
    return number ? std::optional(Engine::TruncateTo<int32_t>(*number)) : std::nullopt;
}

std::optional<int64_t> JsonReader::ReadLong() {
    const auto number = ReadDouble();
    return number ? std::optional(Engine::TruncateTo<int64_t>(*number)) : std::nullopt;
}

std::optional<float> JsonReader::ReadFloat() {
    const auto number = ReadDouble();
    return number ? std::optional(static_cast<float>(*number)) : std::nullopt;
}

std::optional<bool> JsonReader::ReadBool() {
    const JsonToken token = Next();
    Expect(token, JsonToken::Null | JsonToken::True | JsonToken::False);
    if (token != JsonToken::Null) return ParseBool();
    ParseNull();
    return std::nullopt;
}

std::optional<JsonString> JsonReader::ReadString() {
    const JsonToken token = Next();
    Expect(token, JsonToken::String | JsonToken::Null);
    if (token == JsonToken::String) return ParseJsonString();
    ParseNull();
    return std::nullopt;
}

Value JsonReader::ReadDictionary() {
    if (!ReadObjectStart()) return nullptr;
    // Taken after the start is read, so that a null in place of the object costs no level.
    const Deeper level(*this);
    Value object = Value::object();
    Engine::MemberPlaces places;
    while (const auto key = ReadKey()) {
        Value& member = places.Member(object, key->ToString());
        member = ReadObject();
    }
    return object;
}

Value JsonReader::ReadList() {
    if (!ReadArrayStart()) return nullptr;
    const Deeper level(*this);
    Value array = Value::array();
    auto& elements = array.get_ref<Value::array_t&>();
    for (bool isMore = ReadArrayInitial(); isMore; isMore = ReadArrayNext()) elements.push_back(ReadObject());
    return array;
}

Value JsonReader::ReadObject() {
    // ReadDictionary and ReadList call Next for the opening bracket themselves, so both positions
    // go back to where they were before it. The plain values need no step back, as their Parse
    // methods work on the token just found.
    const size_t position = _position, tokenPosition = _tokenPosition;
    const JsonToken token = Next();
    switch (token) {
        case JsonToken::Null: ParseNull(); return nullptr;
        case JsonToken::True:
        case JsonToken::False: return ParseBool();
        case JsonToken::String: return ParseJsonString().ToString();
        case JsonToken::Number: return ParseNumber();
        case JsonToken::ObjectBegin:
        case JsonToken::ArrayBegin:
            _position = position;
            _tokenPosition = tokenPosition;
            return token == JsonToken::ObjectBegin ? ReadDictionary() : ReadList();
        default: break;
    }
    ThrowError("Unexpected token: " + ToString(token));
}

// Follows the grammar as ReadObject does but builds nothing, and goes on behind the bracket
// without stepping back. Strings are only searched for their end, so a bad escape such as "\x"
// passes here, while ReadObject throws when it decodes it.
void JsonReader::IgnoreObject() {
    const JsonToken token = Next();
    switch (token) {
        case JsonToken::Null: return ParseNull();
        case JsonToken::True:
        case JsonToken::False: ParseBool(); return;
        case JsonToken::String: ParseJsonString(); return;
        case JsonToken::Number: ParseNumber(); return;
        case JsonToken::ObjectBegin: {
            const Deeper level(*this);
            while (ReadKey()) IgnoreObject();
            return;
        }
        case JsonToken::ArrayBegin: {
            const Deeper level(*this);
            for (bool isMore = ReadArrayInitial(); isMore; isMore = ReadArrayNext()) IgnoreObject();
            return;
        }
        default: ThrowError("Unexpected token: " + ToString(token));
    }
}

bool JsonReader::StandsHere(std::string_view word) {
    // Compares from the first letter, which Next has already consumed. With "null" at 4, _position
    // moves from 5 to 8; without a match it stays. Near the end of the text substr gives a shorter
    // piece, which cannot be equal.
    if (_string.substr(_tokenPosition, word.size()) != word) return false;
    _position = _tokenPosition + word.size();
    return true;
}

void JsonReader::ParseNull() {
    if (!StandsHere("null")) ThrowError(Format("Unexpected string when null expected at '{0}'", _tokenPosition));
}

bool JsonReader::ParseBool() {
    if (StandsHere("true")) return true;
    if (!StandsHere("false")) ThrowError(Format("Unexpected string when bool expected at '{0}'", _tokenPosition));
    return false;
}

// Behind the opening quote.
JsonString JsonReader::ParseJsonString() {
    const size_t start = _position;
    while (true) {
        // Without a match npos is cut to the size of the text, where At throws.
        _position = std::min(_string.find_first_of("\"\\", _position), _string.size());
        // _position is already behind the closing quote, hence the - 1. For "ab" with its opening
        // quote at 0, start is 1 and _position 4, which gives the length 2. The escapes stay as
        // they are until JsonString decodes them.
        if (At(_position++) == '"') return JsonString(_string, start, _position - 1 - start);
        At(_position++);  // belongs to the backslash
    }
}

double JsonReader::ParseNumber() {
    size_t end = _tokenPosition;
    const auto passDigits = [&] {
        while (std::isdigit(static_cast<unsigned char>(At(end)))) ++end;
    };
    // The sign is kept apart, so that a '-' found further down can only be that of the exponent.
    const bool isNegative = At(end) == '-';
    if (isNegative) ++end;
    const size_t digits = end;
    passDigits();
    // Looks at the character behind the digits too, so a text that ends with its last digit throws
    // std::out_of_range.
    const bool isWhole = TokenOf(At(end)) & kWordBreak;
    if (!isWhole) {
        if (At(end) == '.') ++end, passDigits();
        if (At(end) == 'e' || At(end) == 'E') {
            ++end;
            if (At(end) == '-' || At(end) == '+') ++end;
            passDigits();
        }
    }
    // Set before the check, so that the error shows the number as its last token: "12" for "12x".
    _position = end;
    if (!(TokenOf(At(end)) & kWordBreak)) ThrowError("Unexpected character after number");

    double number = 0;  // of a minus without digits too
    const char* const first = _string.data() + digits;
    const auto result = std::from_chars(first, _string.data() + end, number);
    // from_chars leaves number untouched for results too large and too small alike, so the sign of
    // the exponent decides: 1e400 gives infinity and 1e-400 gives 0.
    if (result.ec == std::errc::result_out_of_range) {
        const bool isSmall = std::string_view(first, _string.data() + end).find('-') != std::string_view::npos;
        number = isSmall ? 0 : std::numeric_limits<double>::infinity();
    }
    return isNegative ? -number : number;
}

}  // namespace Tarvo::Core::JsonUtil
