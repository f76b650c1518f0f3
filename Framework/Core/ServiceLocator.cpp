/*
 * Boots services in the order of their dependencies and hands them out by interface type.
 * LoadServices offers the whole batch, then InitService goes through each service's slots, calls
 * itself for what is not booted yet, and fills them before BootService runs the service's own
 * phases. Callbacks for services that are not there yet wait until a batch ends. Nothing here is
 * locked, so all calls must come from one thread.
 */
#include "Framework/Core/ServiceLocator.h"

#include <algorithm>

#include "Framework/Core/Errors/KGExceptionHelper.h"
#include "Framework/Core/ServiceDependency.h"

namespace ZazaVediv::Framework {
namespace {

std::string NameOf(const std::type_info& type) { return Engine::Text::TypeName(type.name()); }

}  // namespace

ServiceLocator& ServiceLocator::Instance() {
    static ServiceLocator& instance = *new ServiceLocator;  // never destroyed: services outlive everything
    return instance;
}

bool ServiceLocator::LoadServices(const ServiceBatch& services, const std::function<bool()>& loadPostCallback) {
    // All are offered before any boots, so a service may depend on a later one. If Shop needs
    // Store and stands before it, Store boots during Shop's turn and the second loop skips it.
    for (const Entry& entry : services._entries) {
        if (!entry.service) {
            throw KGExceptionHelper::CreateException(
                KGCoreErrors::ServiceDeclarationError,
                "Invalid service passed to ServiceDecorator: " + NameOf(*entry.key));
        }
        if (!_available.emplace(*entry.key, entry).second) {
            throw Engine::InvalidArgument("A service was already offered as " + NameOf(*entry.key));
        }
    }
    for (const Entry& entry : services._entries) {
        if (!_booted.contains(*entry.key)) InitService(entry);
    }
    // Set before the callback, which therefore already sees IsBooted as true. If it returns false,
    // the services stay booted and the waiting callbacks still run.
    _isBooted = true;

    const bool result = !loadPostCallback || loadPostCallback();
    Log().Info(std::string("Loading services ") + (result ? "completed successfully!" : "failed!"));
    RunWaitingCallbacks();
    return result;
}

void ServiceLocator::InitService(const Entry& entry) {
    AbstractService& service = *entry.service;
    const std::type_info& type = typeid(service);
    // Lists the key while its dependencies and phases run, and removes it even when an exception
    // leaves this method. A key left behind would make later boots look circular.
    struct InProgress {
        std::vector<std::type_index>& list;
        InProgress(std::vector<std::type_index>& list, std::type_index key) : list(list) { list.push_back(key); }
        ~InProgress() { list.pop_back(); }
    } inProgress(_inProgress, *entry.key);

    for (ServiceSlot* slot : service._dependencies) {
        const std::type_info& wanted = slot->_interface;
        // If A needs B and B needs A, the list holds A and B when B asks for A, so this throws
        // instead of recursing without end.
        if (std::ranges::count(_inProgress, std::type_index(wanted))) {
            throw KGExceptionHelper::CreateException(KGCoreErrors::ServiceCircularDependencyError,
                                                     "Circular dependency found between {0} and {1}", NameOf(type),
                                                     NameOf(wanted));
        }
        if (!_booted.contains(wanted)) {
            const auto offered = _available.find(wanted);
            if (offered == _available.end()) {
                throw KGExceptionHelper::CreateException(KGCoreErrors::ServiceDependencyNotInitializedOrNotFound, type,
                                                         NameOf(wanted));
            }
            InitService(Entry(offered->second));  // a copy: booting may offer more services
        }
        // A dependency whose Awake or Start threw was only logged, so Find throws here and the
        // exception leaves LoadServices.
        const Entry& dependency = Find(wanted);
        // This pointer was made from an Interface* in ServiceBatch::Add, so ServiceDependency can
        // cast it back. The phases pointer may have another address and would not do.
        slot->_service = dependency.interface;
        Log().Info("Injecting service \"{0}\" as dependency to \"{1}\"", NameOf(typeid(*dependency.phases)),
                   NameOf(type));
    }
    BootService(entry);
}

void ServiceLocator::BootService(const Entry& entry) {
    if (_booted.contains(*entry.key)) return;
    AbstractService& service = *entry.service;
    try {
        service._status = ServiceStatus::Awaking;
        service.CheckContext();
        entry.phases->Awake();
        service._status = ServiceStatus::Awake;
        Log().Info("Service '{0}' is awake!", NameOf(*entry.key));
        service._status = ServiceStatus::Starting;
        entry.phases->Start();
        service._status = ServiceStatus::Started;
        Log().Info("Service '{0}' is started!", NameOf(*entry.key));
        // Only now can others find it. If a step above threw, GetServiceStatus says NotStarted,
        // however far the service got.
        _booted.emplace(*entry.key, entry);
        _bootOrder.push_back(*entry.key);
    } catch (const std::exception& exception) {
        Log().Error("Unable to initialize service {0}", NameOf(typeid(service)), exception);
    }
}

const ServiceLocator::Entry& ServiceLocator::Find(const std::type_info& key) const {
    const auto found = _booted.find(key);
    if (found != _booted.end()) return found->second;
    const KGException missing =
        KGExceptionHelper::CreateException(KGCoreErrors::ServiceNotInitializedOrNotFound, key, NameOf(key));
    Log().Error(missing.what());
    throw missing;
}

void ServiceLocator::Call(const std::type_info& key, Callback callback) {
    if (_booted.contains(key)) return callback(Find(key).interface);
    auto waiting = std::ranges::find(_waiting, std::type_index(key), &decltype(_waiting)::value_type::first);
    if (waiting == _waiting.end()) waiting = _waiting.insert(waiting, {key, {}});
    waiting->second.push_back(std::move(callback));
}

void ServiceLocator::RunWaitingCallbacks() {
    // By index, as a callback may wait for another service or load some.
    for (size_t i = 0; i < _waiting.size(); ++i) {
        const auto booted = _booted.find(_waiting[i].first);
        if (booted == _booted.end()) continue;
        void* service = booted->second.interface;
        // The list is taken out before the calls, so each callback runs once even if one of them
        // loads another batch and comes back here.
        for (const Callback& callback : std::exchange(_waiting[i].second, {})) {
            try {
                callback(service);
            } catch (const std::exception& exception) {
                Log().Error("Executing a callback for non-loaded yet services throws an exception: {0}", exception);
            }
        }
    }
}

void ServiceLocator::Destroy() {
    for (const std::type_index key : _bootOrder) {
        const Entry& entry = _booted.at(key);
        entry.service->_status = ServiceStatus::Destroying;
        entry.phases->Destroy();
        entry.service->_status = ServiceStatus::Destroyed;
    }
    // Forgetting the offers too lets the same interfaces be offered again.
    _bootOrder.clear();
    _booted.clear();
    _available.clear();
    _isBooted = false;
}

}  // namespace ZazaVediv::Framework
