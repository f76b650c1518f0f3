/*
 * Gathers helpers for delays, dates, grid places, colours and the support mail. Both delayed calls
 * start the same small coroutine under an owner that lives as long as the program. The date
 * helpers count in ticks and share Midnight. The rest are independent of one another.
 */
#include "Game/Core/Util.h"

#include <algorithm>
#include <cmath>
#include <string_view>
#include <utility>

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Pixels.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Settings.h"
#include "Engine/Scene/Routine.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Services/User/IUserService.h"
#include "Game/Core/GameServices.h"

namespace ZazaVediv::Plonko::Util {
namespace {

using Engine::DateTime;
using Engine::TimeSpan;

constexpr int64_t kTicksPerDay = TimeSpan::Days(1).ticks;
constexpr std::string_view kHexDigits = "0123456789ABCDEF";

// Takes both by value: the coroutine outlives the caller's frame, and references would dangle by
// the time it goes on.
Engine::Routine After(Engine::Wait wait, std::function<void()> action) {
    co_await std::move(wait);
    action();
}

// Owner of the delayed calls. As no scene ends them, whatever an action captures must still be
// there when it runs.
const struct Program : Engine::Trackable {
} program;

DateTime Midnight(DateTime dateTime) {
    // The whole-number division drops the time of day: 15:30 becomes 00:00 of the same day. The
    // kind, local or UTC, is kept.
    return DateTime(dateTime.Ticks() / kTicksPerDay * kTicksPerDay, dateTime.GetKind());
}

}  // namespace

void DelayedCall(float delay, std::function<void()> action) {
    Engine::Routines::Start(program, After(Engine::Wait::Seconds(delay), std::move(action)));
}

void FrameDelayedCall(int frames, std::function<void()> action) {
    Engine::Routines::Start(program, After(Engine::Wait::Frames(frames), std::move(action)));
}

std::string FormatTimeSpan(Engine::TimeSpan time) {
    const int64_t seconds = time.ticks / Engine::TimeSpan::kTicksPerSecond;
    const int64_t hours = seconds / 3600, minutes = seconds / 60 % 60;
    if (time.ticks <= 0) return "00:00:00";
    // Hours don't wrap at a day: 95,430 seconds give "26:30".
    if (time > Engine::TimeSpan::Hours(1)) return Engine::Text::Format("{0:00}:{1:00}", hours, minutes);
    return Engine::Text::Format("{0:00}:{1:00}", minutes, seconds % 60);
}

int64_t GetTime() { return DateTime::UtcNow().UnixSeconds(); }
// Converted to UTC first, so that a local time and its UTC twin give the same number.
int64_t GetTimestampFromDateTime(DateTime timestamp) { return timestamp.ToUtc().UnixSeconds(); }
DateTime GetDateTimeFromTimestamp(int64_t seconds) { return DateTime::FromUnixSeconds(seconds); }

DateTime PostponeToNextDayIfNight(DateTime dateTime, int setToHour) {
    const int hour = dateTime.GetParts().hour;
    if (hour >= 10 && hour < 23) return dateTime;
    // At 23:00 the morning meant is tomorrow's, after midnight it is today's. With hour 10, 23:30
    // on the 4th and 02:00 on the 5th both become 10:00 on the 5th.
    return Midnight(hour == 23 ? dateTime + TimeSpan::Days(1) : dateTime) + TimeSpan::Hours(setToHour);
}

TimeSpan GetTimeUntilNextMidnight() {
    const DateTime now = DateTime::Now();
    // The clock is read once for both sides. At midnight exactly the answer is a whole day, not 0.
    return Midnight(now + TimeSpan::Days(1)) - now;
}

Engine::Vec3 GetPositionForGridIndex(int x, int y, float left, float top, float cubesize, float spacing) {
    const float step = cubesize + spacing;
    // Half a cube leads from the corner to the middle. With left 0, top 10, cubes of 2 and spacing
    // 0.5, cell (1, 2) lies at x = 2.5 + 1 = 3.5 and y = 10 - 5 - 1 = 4.
    return {left + step * static_cast<float>(x) + cubesize / 2, top - step * static_cast<float>(y) - cubesize / 2};
}

int GetMinForRange(int range, int center) {
    // An even range has its extra neighbour above the centre: range 4 around 3 runs from 2 (1.5
    // rounded up) to 5. Results may be negative near 0, so callers with a list must clip them.
    return static_cast<int>(std::ceil(static_cast<float>(center) - static_cast<float>(range - 1) * 0.5f));
}

int GetMaxForRange(int range, int center) {
    return static_cast<int>(std::ceil(static_cast<float>(center) + static_cast<float>(range - 1) * 0.5f));
}

Engine::Rect GetScreen(const Engine::Camera& camera, float depth) {
    const Engine::Vec2 screen = Engine::Screen::Size();
    // The camera gives half the height; the screen's proportions give the width. A half height of
    // 5 on a screen twice as wide as high shows 20 units.
    const float width = 2 * camera.halfHeight * screen.x / screen.y;
    return {camera.center.x - width / 2, depth, width, 0};
}

bool Approximately(float a, float b, float threshold) { return std::fabs(a - b) <= threshold; }

std::string ColorToHex(const Engine::Color& color) {
    std::string hex;
    for (const float part : {color.r, color.g, color.b}) {
        // Without the clamp a part above 1 would reach past the 16 digits. For 0.2 the byte is 51,
        // which is 3 * 16 + 3, so "33".
        const int byte = Engine::RoundTo<int>(std::clamp(part, 0.0f, 1.0f) * 255);
        hex += {kHexDigits[byte / 16], kHexDigits[byte % 16]};
    }
    return hex;
}

Engine::Color HexToColor(const std::string& hex) {
    // Reads six digits at most and adds full alpha: "FF8000" becomes 0xFF8000FF. Text that doesn't
    // begin with a hex number, such as one with a leading "#", makes stoul throw.
    return Engine::Color::FromHex(static_cast<uint32_t>(std::stoul(hex.substr(0, 6), nullptr, 16)) << 8 | 0xFF);
}

Engine::Sprite CreateDefaultSpriteFromTexture(Engine::Pixels texture) { return Engine::Sprite::Of(std::move(texture)); }
Engine::Sprite GetEmptySprite() { return Engine::Sprite::Of(Engine::Pixels(1, 1)); }

bool HasSupport() { return !Engine::Settings::Get<std::string>("supportMail").empty(); }

// Ask HasSupport first, since the address is used as it is.
void SendMail() {
    using Engine::Text::UrlEscaped;
    const Engine::Device& device = Engine::Device::Instance();
    const std::string body = Engine::Text::Format(
        "%0A%0AUser%20ID:%20{0}%0ADevice:%20{1}({2})%0AVersion:%20{3}({4})",
        UrlEscaped(GameServices::GetUser().GetUserId()), UrlEscaped(device.model), UrlEscaped(device.operatingSystem),
        UrlEscaped(Framework::ApplicationInfo::Version()), Framework::ApplicationInfo::BuildNumber());
    const auto address = Engine::Settings::Get<std::string>("supportMail");
    Engine::Desktop::OpenAddress("mailto:" + address + "?subject=Plonko!%20Support&body=" + body);
}

}  // namespace ZazaVediv::Plonko::Util
