/*
 * Starts named threads, and brings the end of a background task back to the main thread. For the
 * latter a coroutine looks at the future without blocking, then HasRunToItsEnd fetches the outcome
 * and the completer gets it as a bool.
 */
#include "Framework/Core/Threading/ThreadUtils.h"

#include <pthread.h>

#include "Framework/Core/LifeCycle/SceneAttachment.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {
namespace {

bool HasRunToItsEnd(std::future<void>& task, const Logger& logger) {
    try {
        // Rethrows what the task threw, and works once per future. A broken promise arrives as
        // future_error, which has to be caught before its base class std::exception.
        task.get();
        logger.Debug(
            "The Task has been completed. But that doesn't mean the process result in success. Please check the logs.");
        return true;
    } catch (const std::future_error&) {  // nobody is left to finish it
        logger.Error("The Task has been cancelled.");
    } catch (const std::exception& exception) {
        logger.Error("Task execution result in exception", exception);
        logger.Error("The Task has been faulted.");
    }
    return false;
}

// The logger is kept by reference across frames, so it must outlive the wait. The future must be
// valid; one from a deferred std::async never becomes ready by this test.
Engine::Routine Continue(std::shared_ptr<std::future<void>> task, const Logger& logger,
                         Engine::Callback<void(bool)> completer) {
    const auto isReady = [task] { return task->wait_for(std::chrono::seconds(0)) == std::future_status::ready; };
    co_await Engine::Wait::Until(isReady);
    const bool completed = HasRunToItsEnd(*task, logger);
    completer(completed);
}

}  // namespace

std::thread ThreadUtils::RunOnThread(std::function<void()> action, const std::string& name) {
    // An exception that leaves the action ends the program, as with any std::thread.
    std::thread thread(std::move(action));
    // The system takes no longer names; an empty one would take the program's own away.
    if (!name.empty()) pthread_setname_np(thread.native_handle(), name.substr(0, 15).c_str());
    return thread;
}

void ThreadUtils::ContinueOnMainThread(std::future<void> task, const Logger& logger,
                                       Engine::Callback<void(bool)> completer) {
    SceneAttachment::AttachCoroutine(
        Continue(std::make_shared<std::future<void>>(std::move(task)), logger, std::move(completer)));
}

}  // namespace ZazaVediv::Framework
