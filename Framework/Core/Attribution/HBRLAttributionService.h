/*
 * Tells about the app's first install from fields that the service holds, while events for
 * attribution are taken and dropped.
 */
#pragma once

#include <optional>

#include "Framework/Core/Attribution/HBRLAppAttributionData.h"
#include "Framework/Core/Attribution/IHBRLAttributionService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

class HBRLAttributionService : public AbstractService, public IHBRLAttributionService {
  public:
    void Awake() override;
    void Start() override;

    bool IsFirstInstallSession() const override { return _isFirstInstallSession; }
    // Gives -1 while there is no attribution data, so a caller has to rule that out before using
    // the result as a time.
    int64_t GetFirstInstallTimestamp() const override {
        return _appAttributionData ? _appAttributionData->firstInstallTimestamp : -1;
    }
    void SendAttributionEvent(const std::string&, const std::map<std::string, std::string>&) override {}

  private:
    ServiceDependency<IPersistencyService> _persistencyService{this};
    ServiceDependency<IUserService> _userService{this};
    std::optional<HBRLAppAttributionData> _appAttributionData;
    // False until set, so a first session isn't assumed.
    bool _isFirstInstallSession = false;
};

}  // namespace ZazaVediv::Framework
