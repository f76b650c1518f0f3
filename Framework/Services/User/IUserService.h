#pragma once

#include <string>

#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// Gives every installation one lasting id.
class IUserService : public IService {
  public:
    virtual std::string GetUserId() = 0;
    // Whether this is the first run after the installation.
    virtual bool IsFirstInstall() const = 0;
};

}  // namespace ZazaVediv::Framework
