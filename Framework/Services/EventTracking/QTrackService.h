#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/PublicApi/IQApiService.h"

namespace ZazaVediv::Framework {

// Who a player says he is. Only the state may be missing.
struct QEventDemographicPlayer {
    std::string firstName, lastName, email, state, country;
    std::string surfaceName;  // where in the game he said so
    bool isInternal = true;

    // Throws, naming the first field that is missing.
    void Validate() const;
};

// Tells the maker what players tell of themselves. Each operation ends in exactly one of its two callbacks, once.
class QTrackService : public AbstractService, public IService {
  public:
    void TrackEvents(const std::vector<QEventDemographicPlayer>& events, Engine::Callback<void()> onSuccess,
                     Engine::Callback<void()> onFail);
    // The server encrypts the number. The kingdom says more about it, such as when to call. An empty number throws.
    void TrackLogEncryptAssociate(const std::string& phoneNumber, const std::string& kingdom,
                                  Engine::Callback<void()> onSuccess, Engine::Callback<void()> onFail);

  private:
    ServiceDependency<IQApiService> _qApiService{this};
};

}  // namespace ZazaVediv::Framework
