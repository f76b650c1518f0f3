#pragma once

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Core/Threading/SingleFlight.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/PlayerId/IQidService.h"
#include "Framework/Services/PublicApi/IQApiService.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

// Asks the maker's public API for the player's id, once, and keeps it with the stored settings.
class QidService : public AbstractService, public IQidService {
  public:
    static constexpr const char* kPersistencyQidKey = "tarvo_qid";

    void Get(Engine::Callback<void(const std::string&)> successCallback,
             Engine::Callback<void()> errorCallback) override;

  private:
    // The player's id in the maker's network; empty, with an error in the log, when the reply has none.
    std::string FindQid(const QPostQidsMapResponse& response) const;
    void Keep(const std::string& qid);

    ServiceDependency<IAnalyticsService> _analyticsService{this};
    ServiceDependency<IUserService> _userService{this};
    ServiceDependency<IPersistencyService> _persistencyService{this};
    ServiceDependency<IQApiService> _qApiService{this};
    SingleFlight<std::string> _request;
};

}  // namespace ZazaVediv::Framework
