#pragma once

#include <deque>
#include <functional>
#include <future>
#include <mutex>
#include <thread>
#include <type_traits>

#include "Engine/Core/Callback.h"

namespace ZazaVediv::Framework {

// Runs work from other threads on the thread that made the dispatcher. The global one belongs to the main thread, which
// runs everything queued here at the beginning of each frame.
class ThreadDispatcher {
  public:
    ThreadDispatcher() = default;
    // The main thread's.
    static ThreadDispatcher& GlobalInstance();

    bool IsOnOwnerThread() const { return std::this_thread::get_id() == _ownerThreadId; }

    // On the owner thread the action runs at once, inside the call. What it throws goes to `onError`, or nowhere.
    void RunOnOwnerThreadAsync(std::function<void()> action,
                               Engine::Callback<void(const std::exception&)> onError = nullptr);

    // Blocks until the owner thread has run the function, and returns its result or throws what it threw. The owner
    // must never wait for a thread that is blocked here: both would wait forever. Throws when the program ends before
    // the function's turn came.
    template <class Function>
    std::invoke_result_t<Function> RunOnOwnerThread(Function function) {
        if (IsOnOwnerThread()) return function();
        auto task = std::make_shared<std::packaged_task<std::invoke_result_t<Function>()>>(std::move(function));
        auto result = task->get_future();
        Enqueue([task = std::move(task)] { (*task)(); });  // nobody else holds it: dropping it ends the wait
        return result.get();
    }

    // Runs all that is queued, also what is added meanwhile, and tells how many there were. Owner thread only.
    int ExecuteTasks();
    // No frame follows any more: what is queued, now or later, is dropped, and who waits for it is let go.
    void Close();

  private:
    void Enqueue(std::function<void()> task);

    const std::thread::id _ownerThreadId = std::this_thread::get_id();
    std::mutex _mutex;
    std::deque<std::function<void()>> _taskQueue;
    bool _closed = false;
};

}  // namespace ZazaVediv::Framework
