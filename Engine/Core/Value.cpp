/*
 * Turns whatever a Value holds at the moment into text, with the format picked by type at compile
 * time. Types without a rule here give an empty text.
 */
#include "Engine/Core/Value.h"

#include "Engine/Core/Text.h"

namespace Engine {

std::string ToText(const Value& value) {
    return std::visit(
        [](const auto& content) -> std::string {
            using T = std::decay_t<decltype(content)>;
            // bool has to be caught before the integral branch, since is_integral_v holds for it
            // too: std::to_string would write "1" where Text::Of writes "True".
            if constexpr (std::is_same_v<T, std::string>) return content;
            else if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, float>) return Text::Of(content);
            else if constexpr (std::is_integral_v<T>) return std::to_string(content);
            else if constexpr (std::is_same_v<T, Sprite>) return content.Path();
            else if constexpr (std::is_same_v<T, Vec3>)
                return Text::Format("({0}, {1}, {2})", content.x, content.y, content.z);
            else if constexpr (std::is_same_v<T, Color>)
                return Text::Format("({0}, {1}, {2}, {3})", content.r, content.g, content.b, content.a);
            else return {};
        },
        value);
}

}  // namespace Engine
