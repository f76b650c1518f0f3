#include "Engine/Core/Decimal.h"

#include <algorithm>
#include <charconv>
#include <limits>

namespace Engine {
namespace {

__extension__ using Wide = __int128;

Wide PowerOfTen(int exponent) {
    Wide power = 1;
    while (exponent-- > 0) power *= 10;
    return power;
}

}  // namespace

std::optional<Decimal> Decimal::Parse(std::string_view text) {
    std::string digits(text);
    int decimals = 0;
    if (const size_t point = digits.find('.'); point != std::string::npos) {
        decimals = static_cast<int>(digits.size() - point - 1);
        // Only the first point is removed; a second one stops from_chars before the end, so
        // "1.2.3" is refused.
        digits.erase(point, 1);
    }
    int64_t number = 0;
    const char* end = digits.data() + digits.size();
    const auto [read, error] = std::from_chars(digits.data(), end, number);
    if (error != std::errc{} || read != end || digits.size() > 19 || decimals > 18) return std::nullopt;
    return Decimal(number, decimals);
}

std::string Decimal::ToText() const {
    std::string text = std::to_string(_digits);
    if (_decimals == 0) return text;
    const size_t sign = _digits < 0 ? 1 : 0;
    // Zeros go in behind the sign until one digit stands before the point: -5 with two decimals
    // becomes "-005", then "-0.05".
    if (text.size() - sign <= static_cast<size_t>(_decimals))
        text.insert(sign, _decimals + 1 - (text.size() - sign), '0');
    return text.insert(text.size() - _decimals, ".");
}

double Decimal::ToDouble() const {
    double number = 0;
    // Going through the text gives the nearest double in a single rounding.
    const std::string text = ToText();
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

int32_t Decimal::ToCents() const {
    const Wide scaled = Wide{_digits} * 100, unit = PowerOfTen(_decimals);
    Wide cents = scaled / unit;
    // The rest is doubled to compare it with a half: 0.125 gives 12 cents and a rest of exactly
    // half, and stays at the even 12, while 0.135 goes from 13 to 14. For negative numbers the
    // step is -1.
    const Wide rest = scaled % unit * 2;
    const Wide away = rest < 0 ? -1 : 1;
    if (rest * away > unit || (rest * away == unit && cents % 2 != 0)) cents += away;
    return static_cast<int32_t>(
        std::clamp<Wide>(cents, std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max()));
}

std::strong_ordering operator<=>(const Decimal& a, const Decimal& b) {
    // Each side is scaled by the other's decimals, so 4.9 and 4.90 both become 4900 and are equal,
    // though their texts differ.
    const Wide left = a._digits * PowerOfTen(b._decimals), right = b._digits * PowerOfTen(a._decimals);
    return left < right   ? std::strong_ordering::less
           : left > right ? std::strong_ordering::greater
                          : std::strong_ordering::equal;
}

}  // namespace Engine
