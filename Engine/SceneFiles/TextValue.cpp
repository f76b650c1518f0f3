/*
 * Turns the text of scene file values into bools, numbers, vectors, colours, sprites and
 * templates, with one FromText for each type. The float and vector forms share ReadNumbers, which
 * fills an array and insists on using up the whole text; the others parse for themselves or ask
 * Text, SceneTemplate or Sprite. Text that the conversions here turn down ends in a FormatError
 * that quotes it.
 */
#include "Engine/SceneFiles/TextValue.h"

#include <charconv>
#include <span>

#include "Engine/Core/Text.h"
#include "Engine/SceneFiles/SceneTemplate.h"

namespace Engine {
namespace {

// Reads numbers with commas between them; tells how many there were.
size_t ReadNumbers(std::string_view text, std::span<float> numbers) {
    const char *at = text.data(), *end = at + text.size();
    // Returns only when the text ends right after a number. With room for two, "4" gives 1 and
    // "4,3" gives 2, while "4,", "4 ,3" and "4,3,1" leave the loop and throw.
    for (size_t i = 0; i < numbers.size(); ++i) {
        const auto [after, error] = std::from_chars(at, end, numbers[i]);
        if (error != std::errc()) break;
        if (after == end) return i + 1;
        if (*after != ',') break;
        at = after + 1;
    }
    throw FormatError("\"" + std::string(text) + "\" should be " +
                      (numbers.size() == 1 ? "a number" : "numbers with commas between them"));
}

}  // namespace

template <>
bool FromText(std::string_view text) {
    // A bare word has no value, so empty text means true.
    if (text.empty() || text == "1" || Text::EqualNoCase(text, "true")) return true;
    if (text == "0" || Text::EqualNoCase(text, "false")) return false;
    throw FormatError("\"" + std::string(text) + "\" should be true or false");
}

template <>
int FromText(std::string_view text) {
    int number = 0;
    const auto [after, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // from_chars stops at the first character it cannot use, so without the second test "12px"
    // would pass as 12.
    if (error != std::errc() || after != text.data() + text.size()) {
        throw FormatError("\"" + std::string(text) + "\" should be a whole number");
    }
    return number;
}

template <>
float FromText(std::string_view text) {
    float number[1];
    ReadNumbers(text, number);
    return number[0];
}

template <>
std::string FromText(std::string_view text) {
    return std::string(text);
}

template <>
Vec2 FromText(std::string_view text) {
    float numbers[2];
    return ReadNumbers(text, numbers) == 2 ? Vec2{numbers[0], numbers[1]} : Vec2{numbers[0], numbers[0]};
}

template <>
Vec3 FromText(std::string_view text) {
    // Zeroed because ReadNumbers does not touch the numbers it finds no text for: "4,3" gets its z
    // of 0 from here.
    float numbers[3] = {0, 0, 0};
    if (ReadNumbers(text, numbers) < 2) throw FormatError("\"" + std::string(text) + "\" should be x,y or x,y,z");
    return {numbers[0], numbers[1], numbers[2]};
}

template <>
Color FromText(std::string_view text) {
    if (const auto color = Text::ToColor(text)) return *color;
    throw FormatError("\"" + std::string(text) + "\" should be a colour such as #ff8000 or #ff800080");
}

template <>
std::vector<Color> FromText(std::string_view text) {
    std::vector<Color> colors;
    for (const std::string& part : Text::Split(text, ',')) colors.push_back(FromText<Color>(part));
    return colors;
}

template <>
const SceneTemplate* FromText(std::string_view text) {
    if (const SceneTemplate* found = SceneTemplate::Find(std::string(text))) return found;
    throw FormatError("there is no scene file \"" + std::string(text) + "\"");
}

template <>
Sprite FromText(std::string_view text) {
    return Sprite::Load(std::string(text));
}

}  // namespace Engine
