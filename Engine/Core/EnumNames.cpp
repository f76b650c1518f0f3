/*
 * Looks a name up in an enum's list of names, one after the other, and returns the first match.
 */
#include "Engine/Core/EnumNames.h"

#include "Engine/Core/Text.h"

namespace Engine::Detail {

std::optional<size_t> FindName(std::span<const std::string_view> names, std::string_view name) {
    for (size_t i = 0; i < names.size(); ++i) {
        // Values without a name are empty entries in the list, so an empty name must match
        // nothing.
        if (!name.empty() && Text::EqualNoCase(names[i], name)) return i;
    }
    return std::nullopt;
}

}  // namespace Engine::Detail
