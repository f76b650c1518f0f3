#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

// To which groups of players the maker counts this one.
class CRMUserSegmentationService : public AbstractService, public IService {
  public:
    // Exactly one of the two is called, once. A call without an error callback throws.
    void FetchUserSegments(Engine::Callback<void()> successCallback, Engine::Callback<void()> errorCallback);
    // As of the last fetch that succeeded in this run.
    std::vector<std::string> GetUserSegments() const { return _localUserSegmentsCache; }

  private:
    ServiceDependency<IUserService> _userService{this};
    ServiceDependency<IAnalyticsService> _analyticsService{this};
    std::vector<std::string> _localUserSegmentsCache;
};

}  // namespace ZazaVediv::Framework
