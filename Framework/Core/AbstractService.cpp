/*
 * Registers a service's error codes when it is built, and later makes its log and checks its
 * configuration section on demand.
 */
#include "Framework/Core/AbstractService.h"

#include "Framework/Core/Errors/KGErrorRepository.h"
#include "Framework/Core/Errors/KGExceptionHelper.h"

namespace ZazaVediv::Framework {

AbstractService::AbstractService(std::unique_ptr<ISubContextDef> contextDef, const ErrorMap& errorMap)
    : _contextDef(std::move(contextDef)) {
    if (!errorMap.empty()) KGErrorRepository::RegisterError(errorMap);
}

const Logger& AbstractService::Log() const {
    if (!_logger) _logger = &Logger::Factory::Create(typeid(*this));
    return *_logger;
}

void AbstractService::CheckContext() {
    // Without a section definition there is nothing to check; else Init comes before Validate,
    // whose reason goes into the exception.
    if (!_contextDef) return;
    _contextDef->Init();
    std::string reason;
    if (!_contextDef->Validate(reason)) {
        throw KGExceptionHelper::CreateException(KGCoreErrors::SdkSubContextCannotBeValidated, typeid(*this), reason);
    }
}

}  // namespace ZazaVediv::Framework
