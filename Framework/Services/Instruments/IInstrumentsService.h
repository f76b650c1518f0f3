#pragma once

#include <cstdint>
#include <string>

#include "Engine/Core/Callback.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// Asks a server how it sees this device. Each operation ends in exactly one of its two callbacks, once.
class IInstrumentsService : public IService {
  public:
    virtual void GetPublicIp(Engine::Callback<void(const std::string& ipAddress)> successCallback,
                             Engine::Callback<void()> errorCallback) = 0;
    virtual void GetPublicIpAndLocation(
        Engine::Callback<void(const std::string& ipAddress, const std::string& country, const std::string& location)>
            successCallback,
        Engine::Callback<void()> errorCallback) = 0;
    // Seconds since 1970.
    virtual void GetServerTimestamp(Engine::Callback<void(int64_t timestamp)> successCallback,
                                    Engine::Callback<void()> errorCallback) = 0;
};

}  // namespace ZazaVediv::Framework
