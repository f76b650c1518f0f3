/*
 * Turns values of different types into text for a log, with the branch chosen at compile time.
 * ConvertToString handles single values and passes lists and maps to CollectionToString, which
 * calls it back for their elements, so containers may be nested.
 */
#pragma once

#include <exception>
#include <ranges>
#include <string>
#include <string_view>
#include <type_traits>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Text.h"

namespace Tarvo::Core::QLogger {

// Writes any value for a log: "(null)", a text as it is, "[ { 1 } { 2 } ]" for a list, "[ { a=1 }, { b=2 } ]" for a
// map, and all else as it writes itself.
struct PrintUtil {
    static constexpr const char* NullResult = "(null)";
    static constexpr const char* EmptyDictionary = "[  ]";
    static constexpr const char* Exception = "(exceptionThrown)";

    // The order of the tests matters. Pointers come before text, since a null const char* must not
    // become a string_view; text comes before ranges, since a std::string is also a range and
    // would be split into characters.
    template <class T>
    static std::string ConvertToString(const T& value) {
        if constexpr (std::is_null_pointer_v<T>) return NullResult;
        else if constexpr (requires { value.has_value(); } || std::is_pointer_v<T>) {
            if (!value) return NullResult;
            if constexpr (std::is_convertible_v<T, std::string_view>) return value;
            else return ConvertToString(*value);
        } else if constexpr (std::is_convertible_v<T, std::string_view>) return std::string(std::string_view(value));
        else if constexpr (std::ranges::range<T>) return CollectionToString(value);
        else {
            // An exception from a value's own conversion becomes "(exceptionThrown)", so one
            // failing element does not cost the rest of a list.
            try {
                if constexpr (std::is_base_of_v<std::exception, T>) return Engine::Text::Of(value);
                else if constexpr (requires { value.ToString(); }) return value.ToString();
                else if constexpr (std::is_enum_v<T>) return Engine::EnumName(value);
                else if constexpr (std::is_same_v<T, char>) return std::string(1, value);
                else return Engine::Text::Argument(value).ToText();
            } catch (const std::exception&) {
                return Exception;
            }
        }
    }

    template <std::ranges::range T>
    static std::string CollectionToString(const T& collection) {
        std::string text = "[ ";
        if constexpr (requires { typename T::mapped_type; }) {
            if (collection.empty()) return EmptyDictionary;
            for (const auto& [key, value] : collection) {
                // Longer than the opening "[ " means that an entry is there already.
                if (text.size() > 2) text += ", ";
                text += "{ " + ConvertToString(key) + "=" + ConvertToString(value) + " }";
            }
            return text + " ]";
        } else {
            for (const auto& element : collection) text += "{ " + ConvertToString(element) + " } ";
            return text + "]";
        }
    }
};

}  // namespace Tarvo::Core::QLogger
