#pragma once

#include <string>

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/PublicApi/IQApiService.h"

namespace ZazaVediv::Framework {

// Tells the maker's servers the player's e-mail address.
class QMessagingService : public AbstractService, public IService {
  public:
    // E-mails will be in the language of the locale, by default the device's. Exactly one of the two is called, once.
    void SendEmail(const std::string& email, Engine::Callback<void()> onSuccess, Engine::Callback<void()> onFail,
                   const std::string& locale = {});

  private:
    ServiceDependency<IQApiService> _qApiService{this};
};

}  // namespace ZazaVediv::Framework
