#pragma once

#include <cstdint>

namespace Engine {

// Where time comes from. The program runs on the machine's clock; tests and scripted runs on one that they set.
class Clock {
  public:
    virtual ~Clock() = default;

    // 100 ns steps since the beginning of year 1, in UTC.
    virtual int64_t UtcTicks() const = 0;
    // Seconds since the program started; never goes backwards.
    virtual double SecondsSinceStart() const = 0;
    // How far local time is ahead of UTC at that UTC moment.
    virtual int LocalOffsetSeconds(int64_t utcTicks) const = 0;

    // The clock in use: the machine's until another one is put in place. It must outlive its use.
    static const Clock& Current();
    static void Use(const Clock* clock);
};

// A clock that stands still until it is moved.
class SetClock : public Clock {
  public:
    explicit SetClock(int64_t utcTicks, int localOffsetSeconds = 0)
        : _utcTicks(utcTicks), _localOffsetSeconds(localOffsetSeconds) {}

    void Advance(double seconds) {
        _secondsSinceStart += seconds;
        _utcTicks += static_cast<int64_t>(seconds * 10'000'000);
    }
    void SetUtcTicks(int64_t ticks) { _utcTicks = ticks; }

    int64_t UtcTicks() const override { return _utcTicks; }
    double SecondsSinceStart() const override { return _secondsSinceStart; }
    int LocalOffsetSeconds(int64_t) const override { return _localOffsetSeconds; }

  private:
    int64_t _utcTicks;
    int _localOffsetSeconds;
    double _secondsSinceStart = 0;
};

}  // namespace Engine
