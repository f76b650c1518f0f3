#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <exception>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Decimal.h"
#include "Engine/Core/Geometry.h"

namespace Engine::Text {

// One value to be put into a text.
class Argument {
  public:
    Argument(bool value) : _value(value) {}
    template <std::integral T>
    Argument(T value) : _value(static_cast<int64_t>(value)) {}
    Argument(uint64_t value) : _value(value) {}
    Argument(float value) : _value(value) {}
    Argument(double value) : _value(value) {}
    Argument(DateTime value) : _value(value) {}
    Argument(Decimal value) : _value(value) {}
    template <std::convertible_to<std::string_view> T>
    Argument(const T& value) : _value(std::string_view(value)) {}

    // "True" and "False", plain numbers with a point, texts as they are. The format may be a date pattern, or digits
    // such as "00" and "0.00".
    std::string ToText(std::string_view format = {}) const;

  private:
    std::variant<bool, int64_t, uint64_t, float, double, DateTime, Decimal, std::string_view> _value;
};

// Fills "{0}" and "{1:yyyy-MM-dd}"; "{{" and "}}" stand for single braces. A placeholder without an argument stays as
// it is written: a bad template never costs more than its own look.
std::string Fill(std::string_view pattern, std::span<const Argument> arguments);

template <class... Args>
std::string Format(std::string_view pattern, const Args&... args) {
    return Fill(pattern, std::array<Argument, sizeof...(Args)>{Argument(args)...});
}

// A number as people write it: up to 7 (float) or 15 (double) digits, "1E+20" beyond.
std::string Of(float number);
std::string Of(double number);
inline std::string Of(bool value) { return value ? "True" : "False"; }
// Full type name and message: "Engine.InvalidOperation: the queue is empty".
std::string Of(const std::exception& exception);
// The shortest text that reads back as the same number.
std::string Shortest(float number);

// Whole numbers and numbers with a point, without regard to the machine's language. The whole text has to be a number.
std::optional<int64_t> ToInteger(std::string_view text);
std::optional<double> ToNumber(std::string_view text);
// "#RRGGBB" or "#RRGGBBAA".
std::optional<Color> ToColor(std::string_view text);

std::string Lower(std::string_view text);  // ASCII letters only
std::string Upper(std::string_view text);
bool EqualNoCase(std::string_view a, std::string_view b);
std::string_view Trim(std::string_view text);
std::vector<std::string> Split(std::string_view text, char separator);
std::string Join(std::span<const std::string> parts, std::string_view separator);
std::string Replace(std::string_view text, std::string_view what, std::string_view with);
// As part of an address: everything but letters, digits and "-._~" becomes "%20".
std::string UrlEscaped(std::string_view text);

// Takes the next character off the front of a UTF-8 text; a bad byte counts as one unknown character (U+FFFD).
char32_t TakeCharacter(std::string_view& utf8);
void AppendCharacter(std::string& utf8, char32_t character);
size_t CountCharacters(std::string_view utf8);

// The full type name with dots: "ZazaVediv.Plonko.WallMenu".
std::string TypeName(const char* mangled);

}  // namespace Engine::Text
