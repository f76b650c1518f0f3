/*
 * Declares a scheduler that keeps no list of its tasks, so the returned function is the caller's
 * means of cancelling one.
 */
#pragma once

#include "Framework/Core/AbstractService.h"
#include "Framework/Services/TaskScheduler/ITaskSchedulerService.h"

namespace ZazaVediv::Framework {

class TaskSchedulerService : public AbstractService, public ITaskSchedulerService {
  public:
    std::function<void()> ScheduleTask(float delayTime, std::function<void()> task) override;
    std::function<void()> ScheduleTaskRealtime(float delayTime, std::function<void()> task) override;
};

}  // namespace ZazaVediv::Framework
