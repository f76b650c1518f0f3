#pragma once

#include <concepts>
#include <memory>
#include <typeinfo>
#include <vector>

#include "Engine/Core/Error.h"
#include "Engine/Core/Format.h"
#include "Framework/Core/AbstractService.h"

namespace ZazaVediv::Framework {

// Services to be booted together, each under the interface by which it will be found:
//
//     ServiceBatch().Add<IStore>(std::make_shared<StoreFacade>()).Add<ChestService>(std::make_shared<ChestService>())
class ServiceBatch {
  public:
    template <std::derived_from<IService> Interface, std::derived_from<AbstractService> Service>
    requires std::derived_from<Service, Interface> ServiceBatch& Add(std::shared_ptr<Service> service) {
        _entries.push_back({&typeid(Interface), service, service.get(), static_cast<Interface*>(service.get())});
        return *this;
    }
    ServiceBatch& Add(const ServiceBatch& others) {
        _entries.insert(_entries.end(), others._entries.begin(), others._entries.end());
        return *this;
    }

    // A service of this batch, for what has to happen before it boots.
    template <class Interface>
    Interface& Get() const {
        for (const Entry& entry : _entries) {
            if (*entry.key == typeid(Interface)) return *static_cast<Interface*>(entry.interface);
        }
        throw Engine::InvalidArgument("the batch has no " + Engine::Text::TypeName(typeid(Interface).name()));
    }

  private:
    friend class ServiceLocator;

    struct Entry {
        const std::type_info* key;
        std::shared_ptr<AbstractService> service;
        IService* phases;  // the same object, as the locator boots it
        void* interface;   // the same object, as it is found
    };
    std::vector<Entry> _entries;
};

}  // namespace ZazaVediv::Framework
