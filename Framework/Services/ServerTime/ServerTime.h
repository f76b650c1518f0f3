#pragma once

#include <optional>
#include <string>

#include "Engine/Core/Callback.h"
#include "Engine/Core/DateTime.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// Asks a public server what time it is: "worldTime" in the settings, or one that answers in the same way.
class ServerTime : public AbstractService, public IService {
  public:
    // Exactly one of the two is called, once; inside the call when there is no network. The timeout is five seconds.
    // With postData the request is a POST, otherwise a GET.
    void Connect(Engine::Callback<void(Engine::DateTime)> resolve,
                 Engine::Callback<void(const std::string& reason)> reject, const std::string& url = EndPoint(),
                 const std::optional<std::string>& postData = std::nullopt);
    static std::string EndPoint();
};

}  // namespace ZazaVediv::Framework
