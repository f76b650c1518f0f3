/*
 * Gives each task a coroutine of its own that waits out the delay and then calls it; the two
 * methods differ only in the clock they wait by.
 */
#include "Framework/Services/TaskScheduler/TaskSchedulerService.h"

#include "Framework/Core/LifeCycle/SceneAttachment.h"

namespace ZazaVediv::Framework {
namespace {

// Both parameters are taken by value, as the coroutine outlives the call that starts it.
Engine::Routine RunAfter(Engine::Wait delay, std::function<void()> task) {
    co_await delay;
    task();
}

std::function<void()> Schedule(Engine::Wait delay, std::function<void()> task) {
    auto running = SceneAttachment::AttachCoroutine(RunAfter(std::move(delay), std::move(task)));
    return [running]() mutable { running.Stop(); };
}

}  // namespace

std::function<void()> TaskSchedulerService::ScheduleTask(float delayTime, std::function<void()> task) {
    // Milliseconds to seconds: 1500 becomes 1.5.
    return Schedule(Engine::Wait::Seconds(delayTime / 1000), std::move(task));
}

std::function<void()> TaskSchedulerService::ScheduleTaskRealtime(float delayTime, std::function<void()> task) {
    return Schedule(Engine::Wait::RealSeconds(delayTime / 1000), std::move(task));
}

}  // namespace ZazaVediv::Framework
