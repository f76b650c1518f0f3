#pragma once

#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

namespace Engine {
namespace Detail {

// __PRETTY_FUNCTION__ contains the value's name: "... Value = Game::GameStatus::PAUSED; ..."; a value without a name is
// written as a cast, "(Game::GameStatus)17".
template <auto Value>
consteval std::string_view NameInDescription() {
    std::string_view name = __PRETTY_FUNCTION__;
    name = name.substr(name.find("Value = ") + 8);
    name = name.substr(0, name.find_first_of(";]"));
    if (name.starts_with('(')) return {};
    return name.substr(name.rfind(':') + 1);
}

template <class Enum>
inline constexpr auto enumNames = []<size_t... I>(std::index_sequence<I...>) {
    return std::array<std::string_view, sizeof...(I)>{NameInDescription<static_cast<Enum>(I)>()...};
}
(std::make_index_sequence<128>());

// Where the name stands, without regard to case.
std::optional<size_t> FindName(std::span<const std::string_view> names, std::string_view name);

}  // namespace Detail

// The name of a value as the code writes it; values from 0 to 127 have one, others give their number.
template <class Enum>
requires std::is_enum_v<Enum> std::string EnumName(Enum value) {
    const auto number = static_cast<int64_t>(value);
    if (number >= 0 && number < 128 && !Detail::enumNames<Enum>[number].empty()) {
        return std::string(Detail::enumNames<Enum>[number]);
    }
    return std::to_string(number);
}

// The value of that name, without regard to case.
template <class Enum>
std::optional<Enum> EnumFromName(std::string_view name) {
    const auto number = Detail::FindName(Detail::enumNames<Enum>, name);
    return number ? std::optional(static_cast<Enum>(*number)) : std::nullopt;
}

}  // namespace Engine
