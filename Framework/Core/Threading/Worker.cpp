/*
 * Runs queued work on one thread of its own. Do puts work in, Run takes it out, Answer sends
 * results back through the global ThreadDispatcher, and Finish lets the queue run empty before it
 * joins.
 */
#include "Framework/Core/Threading/Worker.h"

#include "Engine/Core/Guard.h"
#include "Framework/Core/Threading/ThreadDispatcher.h"
#include "Framework/Core/Threading/ThreadUtils.h"

namespace ZazaVediv::Framework {

// The thread may enter Run before the constructor returns, so _thread has to stay the last member:
// the mutex, queue and flag must exist by then.
Worker::Worker(const std::string& name) : _thread(ThreadUtils::RunOnThread([this] { Run(); }, name)) {}

void Worker::Do(std::function<void()> work) {
    if (!_thread.joinable()) return work();
    const std::lock_guard lock(_mutex);
    _tasks.push_back(std::move(work));
    _wake.notify_one();
}

void Worker::Answer(std::function<void()> answer) {
    ThreadDispatcher::GlobalInstance().RunOnOwnerThreadAsync([life = std::weak_ptr(_life), answer = std::move(answer)] {
        if (!life.expired()) answer();
    });
}

void Worker::Finish() {
    if (!_thread.joinable()) return;
    {
        // Without the lock the flag could change between the worker's test and its sleep, and the
        // wake-up would be lost. Finish must not be called from the worker, which cannot join
        // itself.
        const std::lock_guard lock(_mutex);
        _isFinishing = true;
    }
    _wake.notify_one();
    _thread.join();
}

void Worker::Run() {
    std::unique_lock lock(_mutex);
    while (true) {
        _wake.wait(lock, [this] { return _isFinishing || !_tasks.empty(); });
        if (_tasks.empty()) return;
        const std::function<void()> task = std::move(_tasks.front());
        _tasks.pop_front();
        lock.unlock();
        Engine::Guarded("work on another thread", task);
        lock.lock();
    }
}

}  // namespace ZazaVediv::Framework
