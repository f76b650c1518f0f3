#include "Engine/Core/Text.h"

#include <cxxabi.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <memory>
#include <typeinfo>

namespace Engine::Text {
namespace {

// As many digits as asked for, with a point in every country.
std::string Printed(double number, std::chars_format format, int digits) {
    char text[400];  // the longest number has 309 digits before the point
    const auto [end, error] = std::to_chars(text, text + sizeof text, number, format, std::min(digits, 80));
    return std::string(text, end);
}

std::string General(double number, int digits) {
    if (std::isnan(number)) return "NaN";
    if (std::isinf(number)) return number > 0 ? "Infinity" : "-Infinity";
    return Upper(Printed(number, std::chars_format::general, digits));
}

// "00" asks for at least two digits, "0.00" for exactly two decimals.
std::string WithDigits(double number, std::string_view format) {
    const size_t point = format.find('.');
    const size_t whole = point == std::string_view::npos ? format.size() : point;
    const size_t decimals = point == std::string_view::npos ? 0 : format.size() - point - 1;
    std::string text = Printed(std::fabs(number), std::chars_format::fixed, static_cast<int>(decimals));
    const size_t width = whole + (decimals ? decimals + 1 : 0);
    if (text.size() < width) text.insert(0, width - text.size(), '0');
    if (number < 0 && text.find_first_not_of("0.") != std::string::npos) text.insert(0, "-");
    return text;
}

bool IsDigitFormat(std::string_view format) {
    return !format.empty() && format.find_first_not_of("0.") == std::string_view::npos;
}

char LowerCharacter(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; }
char UpperCharacter(char c) { return c >= 'a' && c <= 'z' ? static_cast<char>(c - 32) : c; }

template <class Number>
std::optional<Number> Parse(std::string_view text) {
    text = Trim(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (text.empty() || error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
    return number;
}

}  // namespace

std::string Argument::ToText(std::string_view format) const {
    return std::visit(
        [&](const auto& value) -> std::string {
            using T = std::decay_t<decltype(value)>;
            if constexpr (std::is_same_v<T, std::string_view>) return std::string(value);
            else if constexpr (std::is_same_v<T, bool>) return Of(value);
            else if constexpr (std::is_same_v<T, DateTime>)
                return value.Format(format.empty() ? "MM/dd/yyyy HH:mm:ss" : format);
            else if constexpr (std::is_same_v<T, Decimal>)
                return IsDigitFormat(format) ? WithDigits(value.ToDouble(), format) : value.ToText();
            else if (IsDigitFormat(format)) return WithDigits(static_cast<double>(value), format);
            else if constexpr (std::is_integral_v<T>) return std::to_string(value);
            else return Of(value);
        },
        _value);
}

std::string Fill(std::string_view pattern, std::span<const Argument> arguments) {
    std::string out;
    out.reserve(pattern.size() + 16 * arguments.size());
    for (size_t i = 0; i < pattern.size(); ++i) {
        const char c = pattern[i];
        if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) {
            out += c;
            ++i;
            continue;
        }
        const size_t end = c == '{' ? pattern.find('}', i) : std::string_view::npos;
        if (end != std::string_view::npos) {
            const std::string_view inside = pattern.substr(i + 1, end - i - 1);
            const size_t colon = std::min(inside.find(':'), inside.size());
            const auto index = ToInteger(inside.substr(0, colon));
            if (index && *index >= 0 && static_cast<size_t>(*index) < arguments.size()) {
                out += arguments[*index].ToText(inside.substr(std::min(colon + 1, inside.size())));
                i = end;
                continue;
            }
        }
        out += c;
    }
    return out;
}

std::string Of(float number) { return General(number, 7); }
std::string Of(double number) { return General(number, 15); }
std::string Of(const std::exception& exception) { return TypeName(typeid(exception).name()) + ": " + exception.what(); }

std::string Shortest(float number) {
    char text[64];
    return std::string(text, std::to_chars(text, text + sizeof text, number).ptr);
}

std::optional<int64_t> ToInteger(std::string_view text) { return Parse<int64_t>(text); }
std::optional<double> ToNumber(std::string_view text) { return Parse<double>(text); }

std::optional<Color> ToColor(std::string_view text) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
    uint32_t value = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
    if (error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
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
    if (begin == std::string_view::npos) return {};
    return text.substr(begin, text.find_last_not_of(kBlanks) - begin + 1);
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (size_t begin = 0;;) {
        const size_t end = text.find(separator, begin);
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
    for (const unsigned char c : text) {
        const bool isPlain = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
        if (isPlain || kPlain.find(static_cast<char>(c)) != kPlain.npos) escaped += static_cast<char>(c);
        else escaped += {'%', kDigits[c >> 4], kDigits[c & 15]};
    }
    return escaped;
}

char32_t TakeCharacter(std::string_view& utf8) {
    constexpr char32_t kUnknown = 0xFFFD;
    const auto first = static_cast<unsigned char>(utf8.front());
    utf8.remove_prefix(1);
    if (first < 0x80) return first;
    const int more = first >= 0xF0 && first < 0xF5   ? 3
                     : first >= 0xE0 && first < 0xF0 ? 2
                     : first >= 0xC2 && first < 0xE0 ? 1
                                                     : 0;
    if (more == 0 || utf8.size() < static_cast<size_t>(more)) return kUnknown;
    char32_t character = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        const auto next = static_cast<unsigned char>(utf8[i]);
        if ((next & 0xC0) != 0x80) return kUnknown;
        character = character << 6 | (next & 0x3F);
    }
    constexpr char32_t kLeast[] = {0, 0x80, 0x800, 0x10000};  // longer forms than needed are bad UTF-8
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
    for (; !utf8.empty(); ++count) TakeCharacter(utf8);
    return count;
}

std::string TypeName(const char* mangled) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(mangled, nullptr, nullptr, &status),
                                                      std::free);
    return Replace(status == 0 ? name.get() : mangled, "::", ".");
}

}  // namespace Engine::Text
