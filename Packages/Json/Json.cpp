#include "Packages/Json/Json.h"

#include <charconv>
#include <limits>
#include <optional>

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Engine/Records/MemberPlaces.h"

namespace Tarvo::Core::JsonUtil {
namespace {

using Value = Json::Value;

// None stands for the end of the text as well as for an unknown word; Null is the word null.
enum class Token {
    None,
    CurlyOpen,
    CurlyClose,
    SquaredOpen,
    SquaredClose,
    Colon,
    Comma,
    String,
    Number,
    True,
    False,
    Null
};

template <class Number>
Number ReadNumber(std::string_view word) {
    Number number{};
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    // The whole word must be used up: "12x" throws. So does a whole number beyond int64_t, such as
    // 9223372036854775808.
    if (end == word.data() + word.size()) {
        if (error == std::errc()) return number;
        if constexpr (std::is_same_v<Number, double>) {  // too large, or too small to be told from nothing
            // from_chars reports both cases with the same error and leaves number alone, so the
            // exponent's sign decides: "1e999" gives infinity, "1e-999" gives 0 and "-1e999" minus
            // infinity.
            const bool isSmall = word.find("e-") != word.npos || word.find("E-") != word.npos;
            const double size = isSmall ? 0 : std::numeric_limits<double>::infinity();
            return word.starts_with('-') ? -size : size;
        }
    }
    throw Engine::FormatError("\"" + std::string(word) + "\" is no number");
}

class Parser {
  public:
    explicit Parser(std::string_view json) : _left(json) {}

    Value ReadValue() {
        switch (NextToken()) {
            case Token::CurlyOpen: return Deeper(&Parser::ReadObject);
            case Token::SquaredOpen: return Deeper(&Parser::ReadArray);
            case Token::String: {
                const auto text = ReadString();
                return text ? Value(*text) : Value();
            }
            case Token::Number: {
                const std::string_view word = TakeWord();
                // "5" becomes an int64_t, "5.0" and "5e0" become doubles; the Serializer writes
                // the two kinds in different ways.
                const bool isWhole = word.find_first_of(".eE") == word.npos;
                return isWhole ? Value(ReadNumber<int64_t>(word)) : Value(ReadNumber<double>(word));
            }
            case Token::True: return true;
            case Token::False: return false;
            default: return nullptr;
        }
    }

  private:
    // Whoever walks through the values calls itself for each level.
    static constexpr int kDeepest = 100;

    // Opening signs, colons and the first of a string or number stay where they are; all else is taken.
    Token NextToken() {
        // When only blanks are left, find_first_not_of gives npos, which remove_prefix must not
        // get.
        _left.remove_prefix(std::min(_left.find_first_not_of(" \t\n\r"), _left.size()));
        if (_left.empty()) return Token::None;
        switch (_left[0]) {
            case '{': return Token::CurlyOpen;
            case '[': return Token::SquaredOpen;
            case ':': return Token::Colon;
            case '"': return Token::String;
            case '}': return Take(), Token::CurlyClose;
            case ']': return Take(), Token::SquaredClose;
            case ',': return Take(), Token::Comma;
            default: break;
        }
        if (_left[0] == '-' || (_left[0] >= '0' && _left[0] <= '9')) return Token::Number;
        const std::string_view word = TakeWord();
        return word == "false"  ? Token::False
               : word == "true" ? Token::True
               : word == "null" ? Token::Null
                                : Token::None;
    }

    std::optional<char> Take() {
        if (_left.empty()) return std::nullopt;
        const char taken = _left[0];
        _left.remove_prefix(1);
        return taken;
    }

    std::string_view TakeWord() {
        const std::string_view word = _left.substr(0, _left.find_first_of(" \t\n\r{}[],:\""));
        _left.remove_prefix(word.size());
        return word;
    }

    Value Deeper(Value (Parser::*read)()) {
        // The 101st level is not read. Emptying the rest lets every enclosing object and array
        // meet the end of the text, so the whole document becomes null, not just this part.
        if (_depth == kDeepest) {
            _left = {};
            return nullptr;
        }
        ++_depth;
        Value value = (this->*read)();
        --_depth;
        return value;
    }

    Value ReadObject() {
        Value object = Value::object();
        Engine::MemberPlaces places;
        Take();
        while (true) {
            const Token token = NextToken();
            // Commas are skipped wherever a name may start, so doubled, trailing and missing ones
            // are accepted: {"a":1,,"b":2,} has two members.
            if (token == Token::Comma) continue;
            if (token == Token::CurlyClose) return object;
            if (token == Token::None) return nullptr;
            const auto name = ReadString();
            if (!name || NextToken() != Token::Colon) return nullptr;
            Take();
            Value value = ReadValue();
            places.Member(object, *name) = std::move(value);
        }
    }

    Value ReadArray() {
        Value array = Value::array();
        Take();
        while (true) {
            switch (NextToken()) {
                case Token::Comma: break;
                case Token::SquaredClose: return array;
                case Token::None:
                // NextToken leaves a colon where it is, so reading on would meet the same one for
                // ever.
                case Token::Colon: return nullptr;
                // NextToken has already taken these three words, so their values are added here;
                // ReadValue would read what follows them.
                case Token::True: array.push_back(true); break;
                case Token::False: array.push_back(false); break;
                case Token::Null: array.push_back(nullptr); break;
                // Strings, numbers and opening signs still stand in _left, so ReadValue sees the
                // same token again.
                default: array.push_back(ReadValue()); break;
            }
        }
    }

    // Whatever stands there counts as the opening quote.
    std::optional<std::string> ReadString() {
        std::string text;
        Take();
        // Tests whether there was a character, not its value, so a zero byte does not end the
        // text.
        while (const auto sign = Take()) {
            if (sign == '"') return text;
            if (sign != '\\') {
                text += *sign;
                continue;
            }
            const auto escaped = Take();
            if (!escaped) return std::nullopt;
            switch (*escaped) {
                case '"':
                case '\\':
                case '/': text += *escaped; break;
                case 'b': text += '\b'; break;
                case 'f': text += '\f'; break;
                case 'n': text += '\n'; break;
                case 'r': text += '\r'; break;
                case 't': text += '\t'; break;
                case 'u': Engine::Text::AppendCharacter(text, ReadEscapedCharacter()); break;
                default:  // the whole sign vanishes, however many bytes it has
                    while (!_left.empty() && (_left[0] & 0xC0) == 0x80) Take();
            }
        }
        return std::nullopt;
    }

    // Behind "\u". Characters beyond the first 65536 come as two halves.
    char32_t ReadEscapedCharacter() {
        constexpr char32_t kUnknown = 0xFFFD;
        const char32_t unit = TakeHexadecimal();
        if (unit < 0xD800 || unit > 0xDFFF) return unit;
        if (unit > 0xDBFF || !_left.starts_with("\\u")) return kUnknown;
        const std::string_view before = _left;
        _left.remove_prefix(2);
        const char32_t second = TakeHexadecimal();
        // D83D and DE00 give 0x10000 + 0xF400 + 0x200 = 0x1F600.
        if (second >= 0xDC00 && second <= 0xDFFF) return 0x10000 + ((unit - 0xD800) << 10) + (second - 0xDC00);
        _left = before;
        return kUnknown;
    }

    char32_t TakeHexadecimal() {
        const std::string_view digits = _left.substr(0, 4);
        uint32_t unit = 0;
        const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), unit, 16);
        if (digits.size() < 4 || error != std::errc() || end != digits.data() + 4) {
            throw Engine::FormatError("\"\\u" + std::string(digits) + "\" is no character");
        }
        _left.remove_prefix(4);
        return unit;
    }

    std::string_view _left;
    int _depth = 0;
};

class Serializer {
  public:
    explicit Serializer(bool makeHumanReadable) : _makeHumanReadable(makeHumanReadable) {}

    std::string Write(const Value& value) {
        WriteValue(value);
        // Moves the text out, so a Serializer serves for one call.
        return std::move(_text);
    }

  private:
    void WriteValue(const Value& value) {
        // Fractional numbers take the engine's own format. What is left goes through dump, which
        // escapes everything beyond ASCII and replaces bytes that are not UTF-8 instead of
        // throwing.
        if (value.is_object()) WriteObject(value);
        else if (value.is_array()) WriteArray(value);
        else if (value.is_number_float()) _text += Engine::Text::Of(value.get<double>());
        else _text += value.dump(-1, ' ', true, Value::error_handler_t::replace);
    }

    void WriteObject(const Value& object) {
        _text += '{';
        NewLine();
        // Raised for the members and lowered before the closing brace, so in readable form "a"
        // stands one tab deeper than the braces around it.
        ++_depth;
        bool isFirst = true;
        for (const auto& [name, value] : object.items()) {
            if (!std::exchange(isFirst, false)) {
                _text += ',';
                NewLine();
            }
            Indent();
            // Written as a value, so names get the same quotes and escapes as texts.
            WriteValue(name);
            _text += _makeHumanReadable ? " : " : ":";
            WriteValue(value);
        }
        --_depth;
        NewLine();
        Indent();
        _text += '}';
    }

    // Arrays add no line breaks or depth of their own, even in readable form; only objects within
    // them do.
    void WriteArray(const Value& array) {
        _text += '[';
        bool isFirst = true;
        for (const Value& element : array) {
            if (!std::exchange(isFirst, false)) _text += ',';
            WriteValue(element);
        }
        _text += ']';
    }

    void NewLine() {
        if (_makeHumanReadable) _text += '\n';
    }
    void Indent() {
        if (_makeHumanReadable) _text.append(_depth, '\t');
    }

    std::string _text;
    size_t _depth = 0;
    const bool _makeHumanReadable;
};

}  // namespace

// What follows the first value is not looked at: "1 2" gives 1. An empty text gives null.
Json::Value Json::Deserialize(std::string_view json) { return Parser(json).ReadValue(); }
std::string Json::Serialize(const Value& value) { return Serializer(false).Write(value); }
std::string Json::SerializeHumanReadable(const Value& value) { return Serializer(true).Write(value); }

}  // namespace Tarvo::Core::JsonUtil
