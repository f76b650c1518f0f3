#include "Engine/Core/SideBySide.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <system_error>
#include <thread>
#include <utility>

namespace Engine {
namespace {

constexpr int kMostThreads = 4;  // with the one that asks; more gain little where memory is the limit

struct Job {
    // Takes one number after the other until none is left.
    void Help() {
        for (int number; (number = next++) < count;) {
            work(number);
            if (++done == count) done.notify_one();
        }
    }

    const std::function<void(int)>& work;  // is there until all is done
    const int count;
    std::atomic<int> next = 0, done = 0;
};

class Helpers {
  public:
    Helpers() {
        const int threads = std::min<int>(kMostThreads, static_cast<int>(std::thread::hardware_concurrency()));
        try {
            for (int i = 1; i < threads; ++i) std::thread([this] { Run(); }).detach();
        } catch (const std::system_error&) {
            // The system gives no more. Those that there are will do, or the one that asks alone.
        }
    }

    void Offer(std::shared_ptr<Job> job) {
        {
            const std::lock_guard lock(_mutex);
            _job = std::move(job);
        }
        _offered.notify_all();
    }

  private:
    void Run() {
        std::shared_ptr<Job> last;
        while (true) {
            std::unique_lock lock(_mutex);
            _offered.wait(lock, [&] { return _job != last; });
            last = _job;
            lock.unlock();
            last->Help();
        }
    }

    std::mutex _mutex;
    std::condition_variable _offered;
    std::shared_ptr<Job> _job;
};

}  // namespace

void SideBySide(int count, const std::function<void(int)>& work) {
    const auto job = std::make_shared<Job>(work, count);
    if (count > 1) {
        static auto& helpers = *new Helpers;  // they sleep until the very end of the program
        helpers.Offer(job);
    }
    job->Help();
    for (int done; (done = job->done) < count;) job->done.wait(done);
}

}  // namespace Engine
