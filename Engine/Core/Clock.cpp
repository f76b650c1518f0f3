/*
 * Supplies the time of the machine and holds the one pointer through which the program reaches its
 * clock. Current() follows that pointer, and Use() redirects it for all callers at once.
 */
#include "Engine/Core/Clock.h"

#include <chrono>
#include <ctime>

namespace Engine {
namespace {

// 719,162 days from year 1 to 1970, in steps of 100 ns.
constexpr int64_t kUnixEpochTicks = 621'355'968'000'000'000;

class MachineClock : public Clock {
  public:
    int64_t UtcTicks() const override {
        using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
        const auto now = std::chrono::system_clock::now().time_since_epoch();
        return kUnixEpochTicks + std::chrono::duration_cast<Ticks>(now).count();
    }
    // The steady clock doesn't follow changes of the system time, so this can't jump as UtcTicks()
    // can.
    double SecondsSinceStart() const override {
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - _start).count();
    }
    // Asked per moment because daylight saving changes the offset; 0 if the system can't convert
    // the time.
    int LocalOffsetSeconds(int64_t utcTicks) const override {
        const std::time_t seconds = (utcTicks - kUnixEpochTicks) / 10'000'000;
        std::tm local{};
        return localtime_r(&seconds, &local) ? static_cast<int>(local.tm_gmtoff) : 0;
    }

  private:
    std::chrono::steady_clock::time_point _start = std::chrono::steady_clock::now();
};

const MachineClock machineClock;
const Clock* current = &machineClock;

}  // namespace

const Clock& Clock::Current() { return *current; }
// Null puts the machine's clock back.
void Clock::Use(const Clock* clock) { current = clock ? clock : &machineClock; }

}  // namespace Engine
