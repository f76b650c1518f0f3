#pragma once

#include <cstdint>
#include <exception>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Format.h"
#include "Engine/Core/Geometry.h"

namespace Engine::Text {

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

}  // namespace Engine::Text
