#pragma once

#include <functional>
#include <string>

#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// The id by which the maker's servers know the player.
class IQidService : public IService {
  public:
    // Exactly one of the two is called, once; perhaps inside the call.
    virtual void Get(std::function<void(const std::string& qid)> successCallback,
                     std::function<void()> errorCallback) = 0;
};

}  // namespace ZazaVediv::Framework
