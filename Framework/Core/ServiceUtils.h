#pragma once

#include <concepts>
#include <memory>
#include <source_location>

#include "Framework/Core/ServiceLocator.h"

namespace ZazaVediv::Framework {

// For services that fetch others themselves instead of declaring them as dependencies.
class ServiceUtils {
  public:
    // The service under that interface. If there is none yet, boots the given one.
    template <class Interface, class Service>
    static Interface& LoadDependency(std::shared_ptr<Service> service) {
        ServiceLocator& locator = ServiceLocator::Instance();
        if (!locator.HasService<Interface>()) locator.LoadServices(ServiceBatch().Add<Interface>(std::move(service)));
        return locator.GetService<Interface>();
    }
    template <class Interface, std::default_initializable Service>
    static Interface& LoadDependency() {
        return LoadDependency<Interface>(std::make_shared<Service>());
    }

    // Throws, naming the caller's file, unless such a service is booted.
    template <class Interface>
    static void CheckPreloadedDependency(const std::source_location& caller = std::source_location::current()) {
        if (!ServiceLocator::Instance().HasService<Interface>()) ThrowMissing(typeid(Interface), caller);
    }
    // The same, and also throws when the caller's own pointer to it is null.
    template <class Interface>
    static void CheckPreloadedDependency(const Interface* service,
                                         const std::source_location& caller = std::source_location::current()) {
        if (!service) ThrowMissing(typeid(Interface), caller);
        CheckPreloadedDependency<Interface>(caller);
    }

  private:
    [[noreturn]] static void ThrowMissing(const std::type_info& interface, const std::source_location& caller);
};

}  // namespace ZazaVediv::Framework
