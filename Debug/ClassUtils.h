/*
 * Lets tests read and replace the two services inside a PurchaseHandlerService, either by the name
 * of a field or through a getter and setter for each. All of these go through Field, which picks
 * the dependency that fits both the name and the type of service.
 */
#pragma once

#include <string>
#include <string_view>
#include <type_traits>

#include "Framework/Services/StoreSystem/PurchaseHandlerService.h"

namespace ZazaVediv::Source::Framework::IAPStore::UnitTest {

// Access to private members of services, so that tests can replace them.
class ClassUtils {
    using Handler = ZazaVediv::Framework::PurchaseHandlerService;
    using IStoreService = ZazaVediv::Framework::IStoreService;
    using IPersistencyService = ZazaVediv::Framework::IPersistencyService;

  public:
    struct PurchaseHandlerServiceRef {
        static const char* GetPurchaseHandlerPersistencyKey() { return Handler::PurchaseHandlerPersistencyKey; }
        // The service in the handler's field of that name, or nullptr. Throws when there is no field of that name and
        // type.
        template <class Service>
        static Service* GetField(Handler& service, std::string_view fieldName) {
            return Field<Service>(service, fieldName).Get();
        }
        template <class Service>
        static void SetField(Handler& service, std::string_view fieldName, Service* value) {
            // Service is deduced from the pointer. One to a derived class would ask for a
            // dependency of that class, which no field has, so it has to be passed as the
            // interface.
            Field<Service>(service, fieldName).Set(value);
        }

        static IStoreService* GetStoreService(Handler& service) { return GetField<IStoreService>(service, kStore); }
        static void SetStoreService(Handler& service, IStoreService* store) { SetField(service, kStore, store); }
        static IPersistencyService* GetPersistencyService(Handler& service) {
            return GetField<IPersistencyService>(service, kPersistency);
        }
        static void SetPersistencyService(Handler& service, IPersistencyService* persistency) {
            SetField(service, kPersistency, persistency);
        }
    };

  private:
    // These are the names that callers use; they differ from the members _store and _persistency,
    // which Field ties to them.
    static constexpr const char *kStore = "_storeService", *kPersistency = "_persistencyService";

    template <class Service>
    static auto& Field(Handler& service, std::string_view name) {
        using Slot = ZazaVediv::Framework::ServiceDependency<Service>;
        Slot* found = nullptr;
        const auto look = [&](std::string_view fieldName, auto& field) {
            // Decided at compile time: a field of another type never reaches the assignment, which
            // would not compile for it.
            if constexpr (std::is_same_v<std::decay_t<decltype(field)>, Slot>) {
                if (fieldName == name) found = &field;
            }
        };
        look(kStore, service._store);
        look(kPersistency, service._persistency);
        // A known name with the wrong type of service ends here just like an unknown name.
        if (!found) throw Engine::InvalidArgument("there is no such field as " + std::string(name));
        return *found;
    }
};

}  // namespace ZazaVediv::Source::Framework::IAPStore::UnitTest
