#pragma once

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Services/Instruments/IInstrumentsService.h"

namespace ZazaVediv::Framework {

class InstrumentsService : public AbstractService, public IInstrumentsService {
  public:
    void GetPublicIp(Engine::Callback<void(const std::string&)> successCallback,
                     Engine::Callback<void()> errorCallback) override;
    void GetPublicIpAndLocation(
        Engine::Callback<void(const std::string&, const std::string&, const std::string&)> successCallback,
        Engine::Callback<void()> errorCallback) override;
    void GetServerTimestamp(Engine::Callback<void(int64_t)> successCallback,
                            Engine::Callback<void()> errorCallback) override;
};

}  // namespace ZazaVediv::Framework
