#pragma once

#include <exception>
#include <functional>
#include <optional>
#include <string>

#include "Engine/Records/Json.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// Remembers what is worth knowing when the program crashes. The reports stay on the player's machine.
class ICrashReporterService : public IService {
  public:
    using Metadata = Engine::OrderedMap<std::string>;

    virtual void SetUserId(const std::string& userId) = 0;
    // Stands in every later report, until it is replaced or removed.
    virtual void AddMetadata(const std::string& key, const Metadata& value) = 0;
    virtual void RemoveMetadata(const std::string& key) = 0;
    // Reports something that went wrong without ending the program.
    virtual void RecordException(const std::exception& e, const Metadata& metadata = {},
                                 const std::optional<std::string>& contextName = {}) = 0;
    // What happened, for the reports of later crashes.
    virtual void RecordLog(const std::string& message) = 0;
    virtual bool IsInitialized() const = 0;
};

}  // namespace ZazaVediv::Framework
