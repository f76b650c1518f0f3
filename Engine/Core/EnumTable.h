#pragma once

#include <algorithm>
#include <cstddef>
#include <string_view>

#include "Engine/Core/EnumNames.h"

namespace Engine {

// How many values an enum has that counts from 0.
template <class Enum>
inline constexpr size_t enumSize =
    std::ranges::find(Detail::enumNames<Enum>, std::string_view()) - Detail::enumNames<Enum>.begin();

// What stands for the value in a table with a row for each. A table that lacks one doesn't compile.
template <class Enum, class Row, size_t rows>
constexpr const Row& RowOf(const Row (&table)[rows], Enum value) {
    static_assert(rows == enumSize<Enum>, "the table needs a row for each value of the enum");
    return table[static_cast<size_t>(value)];
}

}  // namespace Engine
