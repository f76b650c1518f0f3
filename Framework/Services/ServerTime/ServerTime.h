#pragma once

#include <functional>
#include <string>

#include "Engine/Core/DateTime.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// Asks a public server what time it is.
class ServerTime : public AbstractService, public IService {
  public:
    // Exactly one of the two is called, once; inside the call when there is no network. Waits five seconds at most.
    void Connect(std::function<void(Engine::DateTime)> resolve, std::function<void(const std::string& reason)> reject);
};

}  // namespace ZazaVediv::Framework
