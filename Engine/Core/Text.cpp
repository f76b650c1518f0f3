/*
 * Turns numbers, colours and exceptions into text or back, and trims, cuts, joins, replaces and
 * escapes text, independent of the system's locale. The parsers return no value rather than a
 * partial one. Reading UTF-8 rests on TakeCharacter, which takes one character off the front of a
 * view, while the case functions change ASCII letters only.
 */
#include "Engine/Core/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <typeinfo>

namespace Engine::Text {
namespace {

// As many digits as asked for, with a point in every country.
std::string General(double number, int digits) {
    // Handled apart, because to_chars and Upper would turn these into "NAN" and "INF".
    if (std::isnan(number)) return "NaN";
    if (std::isinf(number)) return number > 0 ? "Infinity" : "-Infinity";
    char text[64];
    // Upper is there for the exponent: with 7 digits, 12345678 becomes "1.234568E+07".
    return Upper({text, std::to_chars(text, text + sizeof text, number, std::chars_format::general, digits).ptr});
}

char LowerCharacter(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; }
char UpperCharacter(char c) { return c >= 'a' && c <= 'z' ? static_cast<char>(c - 32) : c; }

template <class Number>
std::optional<Number> Parse(std::string_view text) {
    text = Trim(text);
    // from_chars accepts neither leading blanks nor a plus sign, so both are removed first.
    if (text.starts_with('+')) text.remove_prefix(1);
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The number must reach to the end of the text: "12a" fails, and so does "12.5" as an integer.
    // A number out of range fails as well.
    if (text.empty() || error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
    return number;
}

}  // namespace

std::string Of(float number) { return General(number, 7); }
std::string Of(double number) { return General(number, 15); }
std::string Of(const std::exception& exception) { return TypeName(typeid(exception).name()) + ": " + exception.what(); }

std::string Shortest(float number) {
    char text[64];
    // Without a precision, to_chars writes the fewest digits that read back as the same float.
    return std::string(text, std::to_chars(text, text + sizeof text, number).ptr);
}

std::optional<int64_t> ToInteger(std::string_view text) { return Parse<int64_t>(text); }
std::optional<double> ToNumber(std::string_view text) { return Parse<double>(text); }

std::optional<Color> ToColor(std::string_view text) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
    uint32_t value = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
    if (error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
    // Six digits carry no alpha: "#FF8000" is shifted to 0xFF800000 and filled up to 0xFF8000FF,
    // which is opaque.
    return Color::FromHex(text.size() == 7 ? value << 8 | 0xff : value);
}

std::string Lower(std::string_view text) {
    std::string out(text);
    std::ranges::transform(out, out.begin(), LowerCharacter);
    return out;
}

std::string Upper(std::string_view text) {
    std::string out(text);
    std::ranges::transform(out, out.begin(), UpperCharacter);
    return out;
}

bool EqualNoCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, LowerCharacter, LowerCharacter);
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view kBlanks = " \t\r\n";
    const size_t begin = text.find_first_not_of(kBlanks);
    // Blank text has to leave here, because substr throws when it starts at npos.
    if (begin == std::string_view::npos) return {};
    return text.substr(begin, text.find_last_not_of(kBlanks) - begin + 1);
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (size_t begin = 0;;) {
        const size_t end = text.find(separator, begin);
        // For the last part end is npos, and substr stops at the end of the text. Empty parts are
        // kept: "a,,b" split at commas gives three parts, an empty text gives one.
        parts.emplace_back(text.substr(begin, end - begin));
        if (end == std::string_view::npos) return parts;
        begin = end + 1;
    }
}

std::string Join(std::span<const std::string> parts, std::string_view separator) {
    std::string out;
    for (size_t i = 0; i < parts.size(); ++i) {
        if (i) out += separator;
        out += parts[i];
    }
    return out;
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
    std::string out;
    for (size_t begin = 0;;) {
        // An empty search text would be found at the same place forever, so the text is then
        // returned unchanged. What was put in is not searched again.
        const size_t end = what.empty() ? std::string_view::npos : text.find(what, begin);
        out += text.substr(begin, end - begin);
        if (end == std::string_view::npos) return out;
        out += with;
        begin = end + what.size();
    }
}

std::string UrlEscaped(std::string_view text) {
    constexpr std::string_view kPlain = "-._~", kDigits = "0123456789ABCDEF";
    std::string escaped;
    // Unsigned, so that c >> 4 stays within 0 to 15 for bytes from 0x80 up. The bytes C3 A9 become
    // "%C3%A9".
    for (const unsigned char c : text) {
        const bool isPlain = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
        if (isPlain || kPlain.find(static_cast<char>(c)) != kPlain.npos) escaped += static_cast<char>(c);
        else escaped += {'%', kDigits[c >> 4], kDigits[c & 15]};
    }
    return escaped;
}

char32_t TakeCharacter(std::string_view& utf8) {
    constexpr char32_t kUnknown = 0xFFFD;
    // The view must not be empty.
    const auto first = static_cast<unsigned char>(utf8.front());
    // Until the whole character proves valid, only this byte is taken. After bad UTF-8, reading
    // goes on at the next byte, so a loop over the text always moves forward.
    utf8.remove_prefix(1);
    if (first < 0x80) return first;
    const int more = first >= 0xF0 && first < 0xF5   ? 3
                     : first >= 0xE0 && first < 0xF0 ? 2
                     : first >= 0xC2 && first < 0xE0 ? 1
                                                     : 0;
    if (more == 0 || utf8.size() < static_cast<size_t>(more)) return kUnknown;
    // Keeps the 5, 4 or 3 low bits that the first byte contributes when 1, 2 or 3 more follow. For
    // C3 A9 that is 3, and 3 << 6 | 0x29 gives 0xE9.
    char32_t character = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        const auto next = static_cast<unsigned char>(utf8[i]);
        if ((next & 0xC0) != 0x80) return kUnknown;
        character = character << 6 | (next & 0x3F);
    }
    constexpr char32_t kLeast[] = {0, 0x80, 0x800, 0x10000};  // longer forms than needed are bad UTF-8
    // The range from 0xD800 to 0xDFFF is reserved for UTF-16 surrogates, which are not characters
    // on their own.
    if (character < kLeast[more] || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000))
        return kUnknown;
    utf8.remove_prefix(more);
    return character;
}

void AppendCharacter(std::string& utf8, char32_t c) {
    const auto tail = [&](int shift) { utf8 += static_cast<char>(0x80 | (c >> shift & 0x3F)); };
    if (c < 0x80) {
        utf8 += static_cast<char>(c);
    } else if (c < 0x800) {
        utf8 += static_cast<char>(0xC0 | c >> 6);
        tail(0);
    } else if (c < 0x10000) {
        // U+20AC takes this branch: 0xE0 | 2, then 0x80 | 0x02 and 0x80 | 0x2C, which makes E2 82
        // AC.
        utf8 += static_cast<char>(0xE0 | c >> 12);
        tail(6);
        tail(0);
    } else {
        utf8 += static_cast<char>(0xF0 | c >> 18);
        tail(12);
        tail(6);
        tail(0);
    }
}

size_t CountCharacters(std::string_view utf8) {
    size_t count = 0;
    // A byte that can't be decoded counts as one character.
    for (; !utf8.empty(); ++count) TakeCharacter(utf8);
    return count;
}

}  // namespace Engine::Text
