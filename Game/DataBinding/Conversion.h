#pragma once

#include <optional>
#include <string_view>

#include "Game/DataBinding/Value.h"

namespace ZazaVediv::DataBinding::Core {

// The value as another kind; nullopt when it can't be converted. Numbers, bools and texts convert into each other, and
// an empty value into the default of any kind; every other kind has to match.
template <class T>
std::optional<T> Convert(const Value& value);

// What messages call the kind.
template <class T>
inline constexpr std::string_view kKindName = "record";
template <>
inline constexpr std::string_view kKindName<bool> = "bool";
template <>
inline constexpr std::string_view kKindName<int32_t> = "int";
template <>
inline constexpr std::string_view kKindName<int64_t> = "long";
template <>
inline constexpr std::string_view kKindName<float> = "float";
template <>
inline constexpr std::string_view kKindName<std::string> = "string";
template <>
inline constexpr std::string_view kKindName<Engine::Sprite> = "sprite";
template <>
inline constexpr std::string_view kKindName<Engine::Color> = "colour";
template <>
inline constexpr std::string_view kKindName<Engine::Vec3> = "vector";

}  // namespace ZazaVediv::DataBinding::Core
