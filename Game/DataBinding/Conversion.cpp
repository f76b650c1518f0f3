/*
 * Converts a stored value into the requested type, or reports by nullopt that it can't. Convert
 * picks the rule from the held and the wanted type and leaves text to FromText and numbers to
 * FromNumber. Neither clamps to an integer type: a result that doesn't fit is refused.
 */
#include "Game/DataBinding/Conversion.h"

#include <cmath>
#include <concepts>
#include <limits>
#include <utility>

#include "Engine/Core/Text.h"

namespace ZazaVediv::DataBinding::Core {
namespace {

template <class T>
std::optional<T> FromText(const std::string& text) {
    if constexpr (std::same_as<T, bool>) {
        // Just these two words count, in any case and with blanks around them; "1" gives nullopt
        // here, although the number 1 converts to true.
        const std::string_view word = Engine::Text::Trim(text);
        if (Engine::Text::EqualNoCase(word, "True")) return true;
        if (Engine::Text::EqualNoCase(word, "False")) return false;
        return std::nullopt;
    } else if constexpr (std::same_as<T, float>) {
        const auto number = Engine::Text::ToNumber(text);
        return number ? std::optional(static_cast<float>(*number)) : std::nullopt;
    } else {
        const auto number = Engine::Text::ToInteger(text);
        if (!number || !std::in_range<T>(*number)) return std::nullopt;
        return static_cast<T>(*number);
    }
}

template <class T, class Number>
std::optional<T> FromNumber(Number number) {
    // bool has to be dealt with before the integral branch, because std::in_range doesn't accept
    // it as a type.
    if constexpr (std::same_as<T, bool>) return number != 0;
    else if constexpr (std::same_as<T, float>) return static_cast<float>(number);
    else if constexpr (std::same_as<Number, bool>) return number;
    else if constexpr (std::integral<Number>)
        return std::in_range<T>(number) ? std::optional(static_cast<T>(number)) : std::nullopt;
    else {
        // In the default rounding mode halves go to the even neighbour: 2.5 becomes 2 and 3.5
        // becomes 4.
        const double rounded = std::nearbyint(static_cast<double>(number));
        // Taken from min because that is a power of two and exact as a double, while the largest
        // int64_t would round up. For int32_t it is 2147483648: that number itself is refused,
        // -2147483648 passes, and NaN fails both comparisons.
        constexpr double end = -static_cast<double>(std::numeric_limits<T>::min());  // one beyond the largest T
        return rounded >= -end && rounded < end ? std::optional(static_cast<T>(rounded)) : std::nullopt;
    }
}

template <class T>
concept Plain = std::is_arithmetic_v<T>;

}  // namespace

template <class T>
std::optional<T> Convert(const Value& value) {
    return std::visit(
        [&](const auto& content) -> std::optional<T> {
            using Held = std::decay_t<decltype(content)>;
            if constexpr (std::same_as<Held, T>) return content;
            else if constexpr (std::same_as<Held, std::monostate>) return T{};
            else if constexpr (std::same_as<T, std::string> && Plain<Held>) return ToText(content);
            else if constexpr (Plain<T> && std::same_as<Held, std::string>) return FromText<T>(content);
            else if constexpr (Plain<T> && Plain<Held>) return FromNumber<T>(content);
            else return std::nullopt;
        },
        value);
}

template std::optional<bool> Convert(const Value&);
template std::optional<int32_t> Convert(const Value&);
template std::optional<int64_t> Convert(const Value&);
template std::optional<float> Convert(const Value&);
template std::optional<std::string> Convert(const Value&);
template std::optional<Engine::Sprite> Convert(const Value&);
template std::optional<Engine::Color> Convert(const Value&);
template std::optional<Engine::Vec3> Convert(const Value&);
template std::optional<std::shared_ptr<SharedRecord>> Convert(const Value&);

}  // namespace ZazaVediv::DataBinding::Core
