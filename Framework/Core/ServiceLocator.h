#pragma once

#include <functional>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/ServiceBatch.h"

namespace ZazaVediv::Framework {

// Boots the program's services and finds them by the type of their interface. Booting a service fills its dependencies
// and calls its Awake and Start; only then can others get it. Main thread only.
class ServiceLocator : Logs<ServiceLocator> {
  public:
    static ServiceLocator& Instance();

    // Boots the batch in its order, but what a service depends on first. A service whose Awake or Start throws is
    // logged and left out. A dependency that is missing, or leads back to its own service, throws, as does an interface
    // that was offered before. The result is the callback's.
    bool LoadServices(const ServiceBatch& services, const std::function<bool()>& loadPostCallback = nullptr);
    // Whether a batch has been booted to its end.
    bool IsBooted() const { return _isBooted; }

    // The booted service; throws when there is none.
    template <class Interface>
    Interface& GetService() const {
        return *static_cast<Interface*>(Find(typeid(Interface)).interface);
    }
    template <class Interface>
    bool HasService() const {
        return _booted.contains(typeid(Interface));
    }
    template <class Interface>
    ServiceStatus GetServiceStatus() const {
        const auto found = _booted.find(typeid(Interface));
        return found == _booted.end() ? ServiceStatus::NotStarted : found->second.service->Status();
    }
    // Calls with the service: now if it has started, else at the end of the batch that boots it.
    template <class Interface>
    void GetServiceAsync(std::function<void(Interface&)> serviceCallback) {
        Call(typeid(Interface), [serviceCallback = std::move(serviceCallback)](void* service) {
            serviceCallback(*static_cast<Interface*>(service));
        });
    }

    // Ends all services. The program never does; it just stops.
    void Destroy();

  private:
    using Entry = ServiceBatch::Entry;
    using Callback = std::function<void(void* service)>;

    const Entry& Find(const std::type_info& key) const;
    void Call(const std::type_info& key, Callback callback);
    void InitService(const Entry& entry);
    void BootService(const Entry& entry);
    void RunWaitingCallbacks();

    bool _isBooted = false;
    std::unordered_map<std::type_index, Entry> _available;  // all that were ever offered
    std::unordered_map<std::type_index, Entry> _booted;
    std::vector<std::type_index> _bootOrder;
    std::vector<std::type_index> _inProgress;
    std::vector<std::pair<std::type_index, std::vector<Callback>>> _waiting;
};

}  // namespace ZazaVediv::Framework
