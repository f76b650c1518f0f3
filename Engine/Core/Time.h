#pragma once

#include <cstdint>

namespace Engine {

// Game time. Every frame is 1/60 s, whatever the monitor does; the time scale stretches the scaled kind only.
class Time {
  public:
    static constexpr float kFrameSeconds = 1.0f / 60;

    // Seconds that passed with this frame, scaled and not.
    static float Delta() { return kFrameSeconds * _scale; }
    static constexpr float UnscaledDelta() { return kFrameSeconds; }

    // 0 stands still, 1 is normal.
    static float Scale() { return _scale; }
    static void SetScale(float scale) { _scale = scale < 0 ? 0 : scale; }

    // Seconds since the start, counted in frames.
    static double Now() { return _now; }
    static double UnscaledNow() { return static_cast<double>(_frame) / 60; }
    // The number of the running frame; the first one is 1.
    static int64_t Frame() { return _frame; }

  private:
    friend class Loop;
    static void BeginFrame() {
        ++_frame;
        _now += Delta();
    }
    static void Reset() {
        _frame = 0;
        _now = 0;
        _scale = 1;
    }

    static inline int64_t _frame = 0;
    static inline double _now = 0;
    static inline float _scale = 1;
};

}  // namespace Engine
