#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <mutex>
#include <string>

namespace Engine {

class Mixer;

// The sound card, or the desktop's sound server, which plays what a mixer gives. A server that hangs holds up whoever
// opens or closes it, for as long as it likes. So a thread of its own does both, and nobody waits for that.
class SoundCard {
  public:
    // By way of that driver, or of the first that works if the name is empty. It is never destroyed, as its thread may
    // outlive everything else.
    static SoundCard& Start(Mixer& mixer, const std::string& driver);

    // To be called once a frame. A card that is wanted opens as soon as it can, and is looked for when it goes away;
    // any other rests.
    void RunFrame(bool isWanted);
    // Whether it takes what the mixer gives. For a moment it may be late, or only about to open.
    bool IsPlaying() const;
    // The program ends, and waits a moment at most.
    void Leave();

  private:
    using SteadyClock = std::chrono::steady_clock;

    SoundCard(Mixer& mixer, const std::string& driver) : _mixer(mixer), _driver(driver) {}

    [[noreturn]] void Run();
    void LookAfter(bool isWanted);
    void Open();
    void Close();

    Mixer& _mixer;
    std::atomic<SteadyClock::time_point> _lastFill = SteadyClock::now();

    // Only its thread knows these.
    std::string _driver;
    uint32_t _device = 0;  // 0: none
    bool _isMissed = false;

    std::mutex _lock;  // of those that follow
    std::condition_variable _changed;
    bool _isWanted = true;
    bool _isClosed = true;
    std::string _complaint;  // that the log has not told yet
};

}  // namespace Engine
