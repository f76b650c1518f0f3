#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace Engine {
class DateTime;
class Decimal;
}  // namespace Engine

// The part of Text.h that headers need: values put into texts, and the names of types.
namespace Engine::Text {

// One value to be put into a text. It only looks at texts, dates and decimals, so it lives as long as the call.
class Argument {
  public:
    Argument(bool value) : _value(value) {}
    template <std::integral T>
    Argument(T value) : _value(static_cast<int64_t>(value)) {}
    Argument(uint64_t value) : _value(value) {}
    Argument(float value) : _value(value) {}
    Argument(double value) : _value(value) {}
    Argument(const DateTime& value) : _value(&value) {}
    Argument(const Decimal& value) : _value(&value) {}
    template <std::convertible_to<std::string_view> T>
    Argument(const T& value) : _value(std::string_view(value)) {}

    // "True" and "False", plain numbers with a point, texts as they are. The format may be a date pattern, or digits
    // such as "00" and "0.00".
    std::string ToText(std::string_view format = {}) const;

  private:
    std::variant<bool, int64_t, uint64_t, float, double, const DateTime*, const Decimal*, std::string_view> _value;
};

// Fills "{0}" and "{1:yyyy-MM-dd}"; "{{" and "}}" stand for single braces. A placeholder without an argument stays as
// it is written.
std::string Fill(std::string_view pattern, std::span<const Argument> arguments);

template <class... Args>
std::string Format(std::string_view pattern, const Args&... args) {
    return Fill(pattern, std::array<Argument, sizeof...(Args)>{Argument(args)...});
}

// The full type name with dots: "ZazaVediv.Plonko.WallMenu".
std::string TypeName(const char* mangled);

}  // namespace Engine::Text
