#pragma once

#include <memory>
#include <vector>

#include "Engine/Core/Trackable.h"
#include "Framework/Core/Errors/KGCoreErrors.h"
#include "Framework/Core/IService.h"
#include "Framework/Core/ISubContextDef.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

class ServiceSlot;

// The base of every service, next to its interface:
//
//     class QidService : public AbstractService, public IQidService {
//         ServiceDependency<IPersistencyService> _persistencyService{this};
//     };
class AbstractService : public Engine::Trackable {
  public:
    ServiceStatus Status() const { return _status; }

  protected:
    // The configuration section is validated before Awake. The error codes are registered here; a code can be
    // registered only once.
    explicit AbstractService(std::unique_ptr<ISubContextDef> contextDef = nullptr, const ErrorMap& errorMap = {});

    // The service's log, under the name of its class.
    const Logger& Log() const;

  private:
    friend class ServiceLocator;
    friend class ServiceSlot;

    void CheckContext();

    std::unique_ptr<ISubContextDef> _contextDef;
    std::vector<ServiceSlot*> _dependencies;
    ServiceStatus _status = ServiceStatus::NotStarted;
    mutable const Logger* _logger = nullptr;  // from its first use on, as the class is known only then
};

}  // namespace ZazaVediv::Framework
