#pragma once

#include <concepts>
#include <nlohmann/json.hpp>
#include <ranges>
#include <string>
#include <string_view>
#include <type_traits>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Text.h"

namespace Tarvo::Core::JsonUtil {

// The JSON that the ads SDK speaks, and in which the ads engine keeps entries on the device. The reader takes more than
// strict JSON: commas may be missing or too many, and what follows the first value is not looked at.
class Json {
  public:
    using Value = nlohmann::ordered_json;

    // Null for a text that makes no sense, or in place of the part that makes none. Only a number that cannot be read,
    // or a bad "\u", throws a FormatError.
    static Value Deserialize(std::string_view json);

    // Any value. A character and the name of an enumeration's value are texts, and so are all keys of a map; a float
    // has 7 digits.
    template <class T>
    static Value Of(const T& value);

    // Without blanks, everything beyond ASCII as "\u00e9", numbers with up to 15 digits.
    static std::string Serialize(const Value& value);
    template <class T>
    requires(!std::same_as<T, Value>) static std::string Serialize(const T& value) { return Serialize(Of(value)); }
    // The same with each member of an object on a line of its own.
    static std::string SerializeHumanReadable(const Value& value);
};

template <class T>
Json::Value Json::Of(const T& value) {
    if constexpr (std::is_same_v<T, char>) return std::string(1, value);
    else if constexpr (std::is_enum_v<T>) return Engine::EnumName(value);
    else if constexpr (std::is_same_v<T, float>) return *Engine::Text::ToNumber(Engine::Text::Of(value));
    else if constexpr (std::is_same_v<T, Value> || std::convertible_to<T, std::string_view>) return value;
    else if constexpr (requires { value.has_value(); }) return value ? Of(*value) : Value();
    else if constexpr (requires { value.ToDouble(); }) return value.ToDouble();
    else if constexpr (requires { value.ToString(); }) return value.ToString();
    else if constexpr (std::is_same_v<T, Engine::DateTime>) return Engine::Text::Argument(value).ToText();
    else if constexpr (requires { value.begin()->second; }) {
        Value object = Value::object();
        for (const auto& [key, each] : value) {
            const Value name = Of(key);
            object[name.is_string() ? name.get<std::string>() : Serialize(name)] = Of(each);
        }
        return object;
    } else if constexpr (std::ranges::range<T>) {
        Value array = Value::array();
        for (const auto& each : value) array.push_back(Of(each));
        return array;
    } else return value;
}

}  // namespace Tarvo::Core::JsonUtil
