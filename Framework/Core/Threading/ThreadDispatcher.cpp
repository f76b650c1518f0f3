/*
 * Hands functions over to one thread through a queue: Enqueue adds from any thread, ExecuteTasks
 * takes them out in order on the owner thread, and Close ends the traffic. The mutex guards the
 * queue and _closed, but is not held while a task runs.
 */
#include "Framework/Core/Threading/ThreadDispatcher.h"

#include "Engine/Core/Error.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

// The first caller makes the instance and so becomes its owner; the main thread has to come before
// any worker.
ThreadDispatcher& ThreadDispatcher::GlobalInstance() {
    static ThreadDispatcher& instance = *new ThreadDispatcher;  // workers may outlive the static objects
    return instance;
}

void ThreadDispatcher::RunOnOwnerThreadAsync(std::function<void()> action,
                                             Engine::Callback<void(const std::exception&)> onError) {
    auto guarded = [action = std::move(action), onError = std::move(onError)] {
        try {
            action();
        } catch (const std::exception& exception) {
            onError(exception);
        }
    };
    if (IsOnOwnerThread()) guarded();
    else Enqueue(std::move(guarded));
}

void ThreadDispatcher::Enqueue(std::function<void()> task) {
    const std::lock_guard lock(_mutex);
    if (!_closed) _taskQueue.push_back(std::move(task));
}

int ThreadDispatcher::ExecuteTasks() {
    if (!IsOnOwnerThread()) throw Engine::InvalidOperation("This method should be called on Allocation Thread.");
    for (int count = 0;; ++count) {
        std::function<void()> task;
        {
            // Held just for the taking, since a task that queues another would otherwise lock the
            // same mutex twice. With two tasks queued, the first of which adds a third, the result
            // is 3.
            const std::lock_guard lock(_mutex);
            if (_taskQueue.empty()) return count;
            task = std::move(_taskQueue.front());
            _taskQueue.pop_front();
        }
        try {
            task();
        } catch (const std::exception& exception) {
            Logger::Of<ThreadDispatcher>().Error("TaskQueue encounter with an exception: {0}", exception.what(),
                                                 exception);
        }
    }
}

void ThreadDispatcher::Close() {
    // Declared before the lock and so destroyed after its release: destructors of dropped tasks
    // may use the dispatcher again without a deadlock.
    std::deque<std::function<void()>> dropped;
    const std::lock_guard lock(_mutex);
    _closed = true;
    dropped.swap(_taskQueue);
}

}  // namespace ZazaVediv::Framework
