#pragma once

#include <concepts>
#include <functional>
#include <type_traits>
#include <utility>

namespace Engine {

template <class Signature>
class Callback;

// How a call tells its caller of an answer, or of its end. Callers may leave it out: calling it does nothing then. What
// must be there, such as the work to be done, is a std::function.
template <class... Args>
class Callback<void(Args...)> {
  public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    template <class Call>
    requires(!std::same_as<std::remove_cvref_t<Call>, Callback> && std::invocable<Call&, Args...>) Callback(Call&& call)
        : _call(std::forward<Call>(call)) {}

    void operator()(Args... args) const {
        if (_call) _call(std::forward<Args>(args)...);
    }

    // Whether there is one.
    explicit operator bool() const { return static_cast<bool>(_call); }

  private:
    std::function<void(Args...)> _call;
};

}  // namespace Engine
