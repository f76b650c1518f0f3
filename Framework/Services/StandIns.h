#pragma once

#include "Framework/Core/AbstractService.h"
#include "Framework/Services/SocialNetwork/IFacebookService.h"

// Services that the program does not have yet. Each gives the plainest answer that is true without it, so that whoever
// depends on it can do its work.

namespace ZazaVediv::Framework {

class FacebookStandIn : public AbstractService, public IFacebookService {
  public:
    void Initialize() override {}
};

}  // namespace ZazaVediv::Framework
