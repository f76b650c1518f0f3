#pragma once

#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

enum class GamingPlatformServiceState { Uninitialized, Initializing, Initialized, InitializationFailed };

// Starts what the platform's shop needs to run.
class IGamingPlatformService : public IService {
  public:
    // InitializationFailed is only ever told to those who asked: afterwards the state is Uninitialized again.
    virtual GamingPlatformServiceState State() const = 0;
    // Hears of Initialized or InitializationFailed, once. Who asks while it starts waits for the same end.
    virtual void Initialize(Engine::Callback<void(GamingPlatformServiceState)> onComplete = nullptr) = 0;
    // For those who want to hear of every attempt.
    Engine::Event<> OnInitializationSuccess, OnInitializationFailed;
};

}  // namespace ZazaVediv::Framework
