#pragma once

#include <string>

#include "Engine/Core/Callback.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// The id by which the maker's servers know the player.
class IQidService : public IService {
  public:
    // Exactly one of the two is called, once; perhaps inside the call.
    virtual void Get(Engine::Callback<void(const std::string& qid)> successCallback,
                     Engine::Callback<void()> errorCallback) = 0;
};

}  // namespace ZazaVediv::Framework
