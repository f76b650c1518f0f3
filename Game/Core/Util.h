#pragma once

#include <functional>
#include <string>

#include "Engine/Core/DateTime.h"

// Small helpers that the whole game shares.
namespace ZazaVediv::Plonko::Util {

// What is left of an offer: "27:05" hours and minutes above one hour, minutes and seconds below.
std::string FormatTimeSpan(Engine::TimeSpan time);

// Runs the action after so many seconds of game time, whatever screen or stage is there then.
void DelayedCall(float delay, std::function<void()> action);
// Runs it so many frames later; 0 runs it at once.
void FrameDelayedCall(int frames, std::function<void()> action);

}  // namespace ZazaVediv::Plonko::Util
