#pragma once

#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// The player's login at the social network.
class IFacebookService : public IService {
  public:
    virtual void Initialize() = 0;
};

}  // namespace ZazaVediv::Framework
