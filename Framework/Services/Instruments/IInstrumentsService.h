#pragma once

#include <functional>
#include <string>

#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// Asks a server how it sees this device.
class IInstrumentsService : public IService {
  public:
    // Exactly one of the two is called, once.
    virtual void GetPublicIpAndLocation(
        std::function<void(const std::string& ipAddress, const std::string& country, const std::string& location)>
            successCallback,
        std::function<void()> errorCallback) = 0;
};

}  // namespace ZazaVediv::Framework
