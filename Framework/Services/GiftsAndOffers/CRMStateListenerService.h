#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Framework/Core/AbstractService.h"

namespace ZazaVediv::Framework {

// Claims the player's gifts when he comes back to the program, unless one of their sources is busy, or the answer to
// the last claim is still on its way. Sources are busy from the start, until they are enabled.
class CRMStateListenerService : public AbstractService, public IService {
  public:
    void Awake() override;

    // The completer is called after each attempt to claim, however it went. Of two of the same type the first stays.
    void RegisterSourceType(const std::string& sourceType, Engine::Callback<void()> completer);
    void UnregisterSourceType(const std::string& sourceType);
    // Does nothing for a type that is not registered.
    void Enable(const std::string& sourceType, bool isEnabled = true);

  private:
    struct ServiceState {
        std::string sourceType;
        Engine::Callback<void()> completer;
        bool isEnabled = false;
    };
    void OnAwayChanged(bool isAway);
    void Complete();

    std::vector<ServiceState> _source;
    bool _isAway = false;
    bool _isClaiming = false;
    Engine::Connection _pausing, _focusing;
};

}  // namespace ZazaVediv::Framework
