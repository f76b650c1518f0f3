#pragma once

#include "Engine/Core/Callback.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Persistence/IPersistencyService.h"

namespace ZazaVediv::Framework {

// No server knows what another one was told, nor believes what another one said: tokens, the player's ids, experiments,
// and the marks that say "this was reported". So the addresses of each start are remembered, and when one of them leads
// to another server at the next, all that came from the former one is forgotten, before any service has read it. Each
// then asks and reports as for a new player. What is the player's own stays: his answers, and all that he has.
class ServerChange : public AbstractService, public IService {
  public:
    // The game hears when another server decides about A/B tests: it has to take back what the former one changed.
    explicit ServerChange(Engine::Callback<void()> onABTestsForgotten)
        : _onABTestsForgotten(std::move(onABTestsForgotten)) {}

    void Start() override;

  private:
    ServiceDependency<IPersistencyService> _persistency{this};
    const Engine::Callback<void()> _onABTestsForgotten;
};

}  // namespace ZazaVediv::Framework
