#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/GiftsAndOffers/CRMService.h"
#include "Framework/Services/GiftsAndOffers/OMXRecords.h"
#include "Framework/Services/PlayerId/IQidService.h"

namespace ZazaVediv::Framework {

// The base of the services that ask the maker's server of experiments and offers. The keys with which requests are
// signed stand in the configuration, "shared_secret" and "seed" of "ctx/tarvoomxservice".
class TarvoOMXAdapter : public AbstractService, public IService {
  public:
    // Without the maker's number for the game in the CRM's configuration it does not boot.
    void Awake() override;

  protected:
    // What it is that is asked for, as the log says it.
    explicit TarvoOMXAdapter(const char* goal) : _goal(goal) {}

    // Sends the server's own attributes of the player along, if the CRM service is told to. Exactly one of the two is
    // called, once.
    void GetAssignments(OMXGetAssignmentsRequest request,
                        Engine::Callback<void(const std::vector<OMXAssignmentsData>&)> onSuccess,
                        Engine::Callback<void()> onFail);

  private:
    void AppendUserAttributesIfAvailable(CRMAttributes attributes, std::function<void(const CRMAttributes&)> next);
    void Send(const OMXGetAssignmentsRequest& request,
              Engine::Callback<void(const std::vector<OMXAssignmentsData>&)> onSuccess,
              Engine::Callback<void()> onFail);

    ServiceDependency<IQidService> _qidService{this};
    ServiceDependency<CRMService> _crmService{this};
    const char* const _goal;
    std::string _appId;
};

}  // namespace ZazaVediv::Framework
