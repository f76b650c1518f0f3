#pragma once

#include <any>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

#include "Engine/Core/Error.h"
#include "Engine/Core/Format.h"

namespace ZazaVediv::Framework {

// A value of any type, or none: what configuration sections and framework events carry. Every kind of string is stored
// as std::string.
class AnyValue {
  public:
    AnyValue() = default;
    AnyValue(std::nullptr_t) {}
    template <class T>
    requires(!std::is_same_v<std::decay_t<T>, AnyValue>) AnyValue(T&& value) {
        if constexpr (std::is_convertible_v<T, std::string_view>) _value = std::string(std::string_view(value));
        else _value = std::forward<T>(value);
    }

    bool IsNull() const { return !_value.has_value(); }
    // The value if it is of that very type, else nullptr.
    template <class T>
    const T* As() const {
        return std::any_cast<T>(&_value);
    }
    // The same, but a value of another type throws.
    template <class T>
    const T& Get() const {
        if (const T* value = As<T>()) return *value;
        throw Engine::InvalidOperation("expected a value of type " + Engine::Text::TypeName(typeid(T).name()) +
                                       ", found " + Engine::Text::TypeName(_value.type().name()));
    }

  private:
    std::any _value;
};

}  // namespace ZazaVediv::Framework
