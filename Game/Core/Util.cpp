#include "Game/Core/Util.h"

#include "Engine/Core/Text.h"
#include "Engine/Scene/Routine.h"

namespace ZazaVediv::Plonko::Util {
namespace {

Engine::Routine After(Engine::Wait wait, std::function<void()> action) {
    co_await std::move(wait);
    action();
}

const struct Program : Engine::Trackable { } program; }  // namespace

std::string FormatTimeSpan(Engine::TimeSpan time) {
    const int64_t seconds = time.ticks / Engine::TimeSpan::kTicksPerSecond;
    const int64_t hours = seconds / 3600, minutes = seconds / 60 % 60;
    if (time.ticks <= 0) return "00:00:00";
    if (time > Engine::TimeSpan::Hours(1)) return Engine::Text::Format("{0:00}:{1:00}", hours, minutes);
    return Engine::Text::Format("{0:00}:{1:00}", minutes, seconds % 60);
}

void DelayedCall(float delay, std::function<void()> action) {
    Engine::Routines::Start(program, After(Engine::Wait::Seconds(delay), std::move(action)));
}

void FrameDelayedCall(int frames, std::function<void()> action) {
    Engine::Routines::Start(program, After(Engine::Wait::Frames(frames), std::move(action)));
}

}  // namespace ZazaVediv::Plonko::Util
