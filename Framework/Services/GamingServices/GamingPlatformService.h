#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/Network/ExponentialBackOff.h"
#include "Framework/Services/GamingServices/IGamingPlatformService.h"

namespace ZazaVediv::Framework {

class ITaskSchedulerService;

// Two values of the section "GamingPlatformService" change what it does: "GamingPlatformServiceEnvironmentOverride"
// names the environment, and with "GamingPlatformServiceRetryUntilSuccess" it tries again after each failure.
class GamingPlatformService : public AbstractService, public IGamingPlatformService {
  public:
    void Awake() override;
    GamingPlatformServiceState State() const override;
    void Initialize(Engine::Callback<void(GamingPlatformServiceState)> onComplete = nullptr) override;

  private:
    void Begin();
    void End(bool success);
    void ScheduleRetry();
    std::string ReadEnvironmentName() const;
    bool ReadRetryUntilSuccess() const;

    ITaskSchedulerService* _taskSchedulerService = nullptr;
    std::vector<Engine::Callback<void(GamingPlatformServiceState)>> _waiting;
    ExponentialBackOff _backOff{2000, 120'000, 1.5f};
    // Read at first use.
    std::optional<std::string> _environmentName;
    std::optional<bool> _canRetryUntilSuccess;
};

}  // namespace ZazaVediv::Framework
