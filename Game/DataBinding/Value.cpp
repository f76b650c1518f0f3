/*
 * Turns a value of any kind into text, with the form chosen by the kind held.
 */
#include "Game/DataBinding/Value.h"

#include "Engine/Core/Text.h"

namespace ZazaVediv::DataBinding {

std::string ToText(const Value& value) {
    return std::visit(
        [](const auto& content) -> std::string {
            using T = std::decay_t<decltype(content)>;
            // bool has to be caught before the integral branch, where std::to_string would turn
            // true into "1". An empty value and a shared record reach the last branch and give an
            // empty text.
            if constexpr (std::is_same_v<T, std::string>) return content;
            else if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, float>) return Engine::Text::Of(content);
            else if constexpr (std::is_integral_v<T>) return std::to_string(content);
            else if constexpr (std::is_same_v<T, Engine::Sprite>) return content.Path();
            else if constexpr (std::is_same_v<T, Engine::Vec3>)
                return Engine::Text::Format("({0}, {1}, {2})", content.x, content.y, content.z);
            else if constexpr (std::is_same_v<T, Engine::Color>)
                return Engine::Text::Format("({0}, {1}, {2}, {3})", content.r, content.g, content.b, content.a);
            else return {};
        },
        value);
}

}  // namespace ZazaVediv::DataBinding
