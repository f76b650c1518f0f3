#pragma once

#include <cstdint>

#include "Engine/Core/Twofold.h"

namespace Engine {

struct TimePassed {
    int64_t frame = 0;
    double now = 0;
    float scale = 1;
};

// Game time. Every frame is 1/60 s, whatever the monitor does; the time scale stretches the scaled kind only.
class Time {
  public:
    static constexpr float kFrameSeconds = 1.0f / 60;

    // Seconds that passed with this frame, scaled and not.
    static float Delta() { return kFrameSeconds * _passed->scale; }
    static constexpr float UnscaledDelta() { return kFrameSeconds; }

    // 0 stands still, 1 is normal.
    static float Scale() { return _passed->scale; }
    static void SetScale(float scale) { _passed->scale = scale < 0 ? 0 : scale; }

    // Seconds since the start, counted in frames.
    static double Now() { return _passed->now; }
    static double UnscaledNow() { return static_cast<double>(_passed->frame) / 60; }
    // The number of the running frame; the first one is 1.
    static int64_t Frame() { return _passed->frame; }

  private:
    friend class Loop;
    static void BeginFrame() {
        ++_passed->frame;
        _passed->now += Delta();
    }
    static void Reset() { *_passed = {}; }

    static inline Twofold<TimePassed> _passed;
};

}  // namespace Engine
