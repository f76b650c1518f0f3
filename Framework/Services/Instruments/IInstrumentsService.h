#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// Asks a server how it sees this device. Each operation ends in exactly one of its two callbacks, once.
class IInstrumentsService : public IService {
  public:
    virtual void GetPublicIp(std::function<void(const std::string& ipAddress)> successCallback,
                             std::function<void()> errorCallback) = 0;
    virtual void GetPublicIpAndLocation(
        std::function<void(const std::string& ipAddress, const std::string& country, const std::string& location)>
            successCallback,
        std::function<void()> errorCallback) = 0;
    // Seconds since 1970.
    virtual void GetServerTimestamp(std::function<void(int64_t timestamp)> successCallback,
                                    std::function<void()> errorCallback) = 0;
};

}  // namespace ZazaVediv::Framework
