#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

namespace ZazaVediv::Framework {

// A thread that does what it is given, one after the other, and sleeps in between.
class Worker {
  public:
    // The name is for the debugger.
    explicit Worker(const std::string& name);
    Worker(const Worker&) = delete;
    ~Worker() { Finish(); }

    // After Finish the caller does it himself.
    void Do(std::function<void()> work);
    // For the worker: has the main thread do something, unless the worker is gone by then.
    void Answer(std::function<void()> answer);
    // Returns when everything is done.
    void Finish();

  private:
    void Run();

    std::mutex _mutex;
    std::condition_variable _wake;
    std::deque<std::function<void()>> _tasks;
    bool _isFinishing = false;
    const std::shared_ptr<bool> _life = std::make_shared<bool>();
    std::thread _thread;
};

}  // namespace ZazaVediv::Framework
