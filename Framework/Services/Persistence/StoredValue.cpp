/*
 * Names the type of a stored value and turns its content into text, by the alternative it holds.
 */
#include "Framework/Services/Persistence/StoredValue.h"

#include "Engine/Core/Text.h"

namespace ZazaVediv::Framework::Services::Persistence {

std::string_view TypeName(const StoredValue& value) {
    // Must keep the order of the alternatives in StoredValue: a float has index 2 and gives
    // "System.Single".
    constexpr std::string_view kNames[] = {"System.Int32", "System.Int64", "System.Single", "System.String",
                                           "System.Boolean"};
    return kNames[value.index()];
}

std::string ToText(const StoredValue& value) {
    if (const auto* number = std::get_if<float>(&value)) return Engine::Text::Shortest(*number);
    return std::visit([](const auto& content) { return Engine::Text::Argument(content).ToText(); }, value);
}

}  // namespace ZazaVediv::Framework::Services::Persistence
