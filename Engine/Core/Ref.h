#pragma once

#include <cstddef>
#include <type_traits>

#include "Engine/Core/Error.h"
#include "Engine/Core/Trackable.h"

namespace Engine {

// A handle to a scene object, component or service that reads as absent once its target is destroyed. Hold this, never
// a raw pointer, in whatever may outlive the target: callbacks, tweens, fields.
template <class T>
class Ref {
  public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : _watch(target), _target(target) {}
    Ref(T& target) : Ref(&target) {}
    template <class Derived>
    requires std::is_convertible_v<Derived*, T*> &&(!std::is_same_v<Derived, T>)Ref(const Ref<Derived>& other)
        : Ref(static_cast<T*>(other.Get())) {}

    // The target, or nullptr once it is gone.
    T* Get() const { return _watch.IsAlive() ? _target : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }

    // Using an absent target throws, so that a guarded call ends instead of the program.
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* target = Get()) return *target;
        throw NullReference("the object no longer exists");
    }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return a.Get() == nullptr; }

  private:
    Watch _watch;
    T* _target = nullptr;
};

}  // namespace Engine
