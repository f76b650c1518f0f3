#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Graphics/Sprite.h"

namespace Engine {
class Pixels;
struct Camera;
}  // namespace Engine

// Small helpers that the whole game shares.
namespace ZazaVediv::Plonko::Util {

// Delays

// Runs the action after so many seconds of game time, whatever screen or stage is there then.
void DelayedCall(float delay, std::function<void()> action);
// Runs it so many frames later; 0 runs it at once.
void FrameDelayedCall(int frames, std::function<void()> action);

// Time

// What is left of an offer: "27:05" hours and minutes above one hour, minutes and seconds below.
std::string FormatTimeSpan(Engine::TimeSpan time);
// Whole seconds since 1970.
int64_t GetTime();
int64_t GetTimestampFromDateTime(Engine::DateTime timestamp);
Engine::DateTime GetDateTimeFromTimestamp(int64_t seconds);
// A time between 23:00 and 10:00 moves to the given hour after that night.
Engine::DateTime PostponeToNextDayIfNight(Engine::DateTime dateTime, int setToHour);
// By the player's own clock.
Engine::TimeSpan GetTimeUntilNextMidnight();

// Places and colours

// The middle of a cell, in a grid that grows to the right and down from the corner (left, top).
Engine::Vec3 GetPositionForGridIndex(int x, int y, float left, float top, float cubesize, float spacing);
// The first and the last of so many neighbours around the centre.
int GetMinForRange(int range, int center);
int GetMaxForRange(int range, int center);
// What the camera sees at that depth, from above: it looks straight on, so nothing reaches further into the depth.
Engine::Rect GetScreen(const Engine::Camera& camera, float depth);
bool Approximately(float a, float b, float threshold);
// "FF8000"; without alpha.
std::string ColorToHex(const Engine::Color& color);
Engine::Color HexToColor(const std::string& hex);

// Shows the whole of it.
Engine::Sprite CreateDefaultSpriteFromTexture(Engine::Pixels texture);
// One unit that nothing is seen of.
Engine::Sprite GetEmptySprite();

// Whether there is somebody to write to.
bool HasSupport();
// Opens a letter to the support in the player's mail program, with what the support asks for.
void SendMail();

}  // namespace ZazaVediv::Plonko::Util
