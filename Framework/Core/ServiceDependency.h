#pragma once

#include <typeinfo>

#include "Engine/Core/Error.h"
#include "Engine/Core/Format.h"
#include "Framework/Core/AbstractService.h"

namespace ZazaVediv::Framework {

// The untyped half of a dependency, which the locator fills.
class ServiceSlot {
  public:
    ServiceSlot(AbstractService* owner, const std::type_info& interface) : _interface(interface) {
        owner->_dependencies.push_back(this);
    }
    ServiceSlot(const ServiceSlot&) = delete;
    ServiceSlot& operator=(const ServiceSlot&) = delete;

  protected:
    friend class ServiceLocator;

    const std::type_info& _interface;
    void* _service = nullptr;  // as the interface
};

// A member through which a service reaches another one. The locator boots that one first, and fills the members in the
// order in which they are declared, before Awake.
template <class Interface>
class ServiceDependency : private ServiceSlot {
  public:
    explicit ServiceDependency(AbstractService* owner) : ServiceSlot(owner, typeid(Interface)) {}

    Interface* Get() const { return static_cast<Interface*>(_service); }
    // Puts another service there than the locator would.
    void Set(Interface* service) { _service = service; }
    Interface& operator*() const {
        if (!_service) throw Engine::NullReference(Engine::Text::TypeName(typeid(Interface).name()) + " is missing");
        return *Get();
    }
    Interface* operator->() const { return &**this; }
    explicit operator bool() const { return _service != nullptr; }
};

}  // namespace ZazaVediv::Framework
