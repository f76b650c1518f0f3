#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// An exact decimal number for prices: 4.99 is 499 with two decimals, never the nearest double.
class Decimal {
  public:
    Decimal() = default;
    constexpr Decimal(int64_t whole) : _digits(whole) {}
    constexpr Decimal(int64_t digits, int decimals) : _digits(digits), _decimals(decimals) {}

    // Reads "4.99" or "-3"; up to 18 digits.
    static std::optional<Decimal> Parse(std::string_view text);
    // The text with as many decimals as the number was written with.
    std::string ToText() const;
    double ToDouble() const;
    // The number times 100, rounded half to even, kept within 32 bits.
    int32_t ToCents() const;

    friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b);
    friend bool operator==(const Decimal& a, const Decimal& b) { return (a <=> b) == 0; }

  private:
    int64_t _digits = 0;
    int _decimals = 0;
};

}  // namespace Engine
