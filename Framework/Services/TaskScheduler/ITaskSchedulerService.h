#pragma once

#include <functional>

#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// Runs a task once after a delay in milliseconds, never inside the call. The result cancels it.
class ITaskSchedulerService : public IService {
  public:
    // In game time, which stands still while the game does.
    virtual std::function<void()> ScheduleTask(float delayTime, std::function<void()> task) = 0;
    virtual std::function<void()> ScheduleTaskRealtime(float delayTime, std::function<void()> task) = 0;
};

}  // namespace ZazaVediv::Framework
