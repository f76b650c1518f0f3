/*
 * Puts values into text patterns. Fill walks the pattern once and, for each placeholder that names
 * an existing argument, calls ToText with the part behind the colon. ToText picks the way of
 * writing by the type the argument holds and leaves digit patterns to WithDigits. A placeholder
 * that can't be resolved ends up in the result as it was written.
 */
#include "Engine/Core/Format.h"

#include <cxxabi.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <memory>

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Decimal.h"
#include "Engine/Core/Text.h"

namespace Engine::Text {
namespace {

// "00" asks for at least two digits, "0.00" for exactly two decimals.
std::string WithDigits(double number, std::string_view format) {
    const size_t point = format.find('.');
    const size_t whole = point == std::string_view::npos ? format.size() : point;
    const size_t decimals = point == std::string_view::npos ? 0 : format.size() - point - 1;
    char digits[400];  // the longest number has 309 digits before the point
    // The sign is left off here so that the padding zeros land behind it: -5 with "00" becomes
    // "5", "05" and then "-05". With at most 80 decimals, 309 digits, the point and the decimals
    // fit into the buffer.
    std::string text(digits, std::to_chars(digits, digits + sizeof digits, std::fabs(number), std::chars_format::fixed,
                                           static_cast<int>(std::min<size_t>(decimals, 80)))
                                 .ptr);
    const size_t width = whole + (decimals ? decimals + 1 : 0);
    if (text.size() < width) text.insert(0, width - text.size(), '0');
    // A number that rounds to zero gets no minus: -0.001 with "0.00" is "0.00".
    if (number < 0 && text.find_first_not_of("0.") != std::string::npos) text.insert(0, "-");
    return text;
}

bool IsDigitFormat(std::string_view format) {
    // An empty format must not count as digits, or 2.5 without a format would lose its decimals.
    return !format.empty() && format.find_first_not_of("0.") == std::string_view::npos;
}

}  // namespace

std::string Argument::ToText(std::string_view format) const {
    return std::visit(
        [&](const auto& value) -> std::string {
            using T = std::decay_t<decltype(value)>;
            if constexpr (std::is_same_v<T, std::string_view>) return std::string(value);
            else if constexpr (std::is_same_v<T, bool>) return Of(value);
            else if constexpr (std::is_same_v<T, const DateTime*>)
                return value->Format(format.empty() ? "MM/dd/yyyy HH:mm:ss" : format);
            else if constexpr (std::is_same_v<T, const Decimal*>)
                return IsDigitFormat(format) ? WithDigits(value->ToDouble(), format) : value->ToText();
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
            // Without a colon this is the length of the inside, which leaves the format empty:
            // "{1:00}" gives index 1 and format "00", "{1}" gives index 1 and no format.
            const size_t colon = std::min(inside.find(':'), inside.size());
            const auto index = ToInteger(inside.substr(0, colon));
            if (index && *index >= 0 && static_cast<size_t>(*index) < arguments.size()) {
                out += arguments[*index].ToText(inside.substr(std::min(colon + 1, inside.size())));
                i = end;
                continue;
            }
        }
        // Only this one character is copied, and the search goes on right behind it: with the
        // argument 7, "{a {0}" becomes "{a 7".
        out += c;
    }
    return out;
}

std::string TypeName(const char* mangled) {
    int status = 0;
    // The demangler allocates the name with malloc, hence std::free. If it fails, the mangled name
    // is used.
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(mangled, nullptr, nullptr, &status),
                                                      std::free);
    return Replace(status == 0 ? name.get() : mangled, "::", ".");
}

}  // namespace Engine::Text
