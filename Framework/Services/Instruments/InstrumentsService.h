#pragma once

#include "Framework/Core/AbstractService.h"
#include "Framework/Services/Instruments/IInstrumentsService.h"

namespace ZazaVediv::Framework {

class InstrumentsService : public AbstractService, public IInstrumentsService {
  public:
    void GetPublicIp(std::function<void(const std::string&)> successCallback,
                     std::function<void()> errorCallback) override;
    void GetPublicIpAndLocation(
        std::function<void(const std::string&, const std::string&, const std::string&)> successCallback,
        std::function<void()> errorCallback) override;
    void GetServerTimestamp(std::function<void(int64_t)> successCallback, std::function<void()> errorCallback) override;
};

}  // namespace ZazaVediv::Framework
