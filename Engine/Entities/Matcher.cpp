/*
 * Writes a matcher out as text, leaving out the sets that are empty.
 */
#include "Engine/Entities/Matcher.h"

#include <vector>

#include "Engine/Core/Text.h"

namespace Engine {

std::string Matcher::ToText() const {
    std::vector<std::string> parts;
    const auto add = [&](std::string_view word, const ComponentSet& ids) {
        std::vector<std::string> names;
        // ForEach goes by rising id, so the order in which the matcher was written is lost: ids 5
        // and 2 come out as 2, 5.
        ids.ForEach([&](int id) { names.emplace_back(_names[id]); });
        if (!names.empty()) parts.push_back(Text::Format("{0}({1})", word, Text::Join(names, ", ")));
    };
    add("AllOf", _all);
    add("AnyOf", _any);
    add("NoneOf", _none);
    return Text::Join(parts, ".");
}

}  // namespace Engine
