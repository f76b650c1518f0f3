#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// Remembers when the program was installed, and reports events to the ad networks that bring players. There are none on
// this platform.
class IHBRLAttributionService : public IService {
  public:
    virtual bool IsFirstInstallSession() const = 0;
    // In seconds since 1970; -1 before the service has started.
    virtual int64_t GetFirstInstallTimestamp() const = 0;
    // The number that ad networks are told for the event. Does nothing on platforms that tell them none.
    virtual void RegisterAttributionEvent(const std::string& /*eventKey*/, int /*eventValue*/) {}
    virtual void SendAttributionEvent(const std::string& eventKey,
                                      const std::map<std::string, std::string>& parameters) = 0;
};

}  // namespace ZazaVediv::Framework
