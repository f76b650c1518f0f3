#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Graphics/Sprite.h"

namespace Engine {

class SceneTemplate;

// Values as scene files write them; text of any other form throws a FormatError.
template <class T>
T FromText(std::string_view text) {
    static_assert(std::is_enum_v<T>, "scene files have no form for this type");
    if (const auto value = EnumFromName<T>(text)) return *value;
    throw FormatError("\"" + std::string(text) + "\" is none of the names allowed here");
}

template <>
bool FromText(std::string_view text);  // a bare word, true, false, 1, 0
template <>
int FromText(std::string_view text);
template <>
float FromText(std::string_view text);
template <>
std::string FromText(std::string_view text);
template <>
Vec2 FromText(std::string_view text);  // "4,3"; a single number counts for both
template <>
Vec3 FromText(std::string_view text);  // "4,3,1"; z may be left out
template <>
Color FromText(std::string_view text);  // "#ff8000" or "#ff800080"
template <>
std::vector<Color> FromText(std::string_view text);  // with commas between them
template <>
Sprite FromText(std::string_view text);
template <>
const SceneTemplate* FromText(std::string_view text);  // the path of a scene file

}  // namespace Engine
