/*
 * Converts between a count of 100 ns ticks and calendar dates, ISO texts, Unix seconds and local
 * time. Everything is computed from the tick count, with std::chrono supplying the calendar. The
 * count is the clock reading of the date's own kind, so ToUtc() and ToLocal() shift the ticks as
 * well as the mark. The current time and the local offset come from Clock::Current(), so a
 * replaced clock changes both.
 */
#include "Engine/Core/DateTime.h"

#include <charconv>
#include <chrono>
#include <cstdio>
#include <cstdlib>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Error.h"

namespace Engine {
namespace {

using Days = std::chrono::sys_days;
constexpr int64_t kTicksPerDay = 86400 * TimeSpan::kTicksPerSecond;
constexpr Days kFirstDay{std::chrono::year{1} / 1 / 1};
constexpr int64_t kUnixEpoch = (Days{std::chrono::year{1970} / 1 / 1} - kFirstDay).count() * kTicksPerDay;

// Plain division rounds toward zero, which would put moments before the epoch into the wrong day
// or second: -1 by 10'000'000 must give -1, not 0. Expects a positive b.
int64_t FloorDivide(int64_t a, int64_t b) { return a / b - (a % b < 0 ? 1 : 0); }

// Doesn't check the ranges of the parts; FromIso() does so before it gets here.
int64_t TicksOf(const DateTime::Parts& p) {
    const Days day{std::chrono::year{p.year} / p.month / p.day};
    return (day - kFirstDay).count() * kTicksPerDay +
           (int64_t{p.hour} * 3600 + p.minute * 60 + p.second) * TimeSpan::kTicksPerSecond + p.ticks;
}

// "+02:00"
std::string OffsetText(int seconds) {
    char text[16];
    // The sign is written apart, so hours and minutes use the absolute value: -19800 gives 5 and
    // 330 % 60 = 30, thus "-05:30".
    std::snprintf(text, sizeof text, "%c%02d:%02d", seconds < 0 ? '-' : '+', std::abs(seconds) / 3600,
                  std::abs(seconds) / 60 % 60);
    return text;
}

// Takes a number of exactly so many digits off the front of the text.
bool TakeDigits(std::string_view& text, size_t count, int& number) {
    if (text.size() < count) return false;
    const auto [end, error] = std::from_chars(text.data(), text.data() + count, number);
    // from_chars stops early at a non-digit and would accept "-3" as two characters, so both cases
    // are refused. The text is shortened only on success.
    if (error != std::errc{} || end != text.data() + count || text[0] == '-') return false;
    text.remove_prefix(count);
    return true;
}

// Leaves the text untouched when it returns false, so it can also probe for optional parts.
bool TakeChar(std::string_view& text, std::string_view allowed) {
    if (text.empty() || allowed.find(text[0]) == std::string_view::npos) return false;
    text.remove_prefix(1);
    return true;
}

}  // namespace

DateTime::DateTime(const Parts& parts, Kind kind) : _ticks(TicksOf(parts)), _kind(kind) {}

DateTime DateTime::UtcNow() { return DateTime(Clock::Current().UtcTicks(), Kind::Utc); }
DateTime DateTime::Now() { return UtcNow().ToLocal(); }

DateTime DateTime::FromUnixSeconds(int64_t seconds) {
    // The first second of year 1 is allowed, that of year 10000 is the first one refused.
    constexpr int64_t kYear1 = -62'135'596'800, kYear10000 = 253'402'300'800;
    if (seconds < kYear1 || seconds >= kYear10000) {
        throw InvalidArgument("no date is " + std::to_string(seconds) + " seconds from 1970");
    }
    return DateTime(kUnixEpoch + seconds * TimeSpan::kTicksPerSecond, Kind::Utc);
}

DateTime::Parts DateTime::GetParts() const {
    // Rounding down keeps the rest within one day even for negative ticks: -1 gives day -1 and a
    // rest one tick short of midnight.
    const int64_t day = FloorDivide(_ticks, kTicksPerDay);
    const int64_t rest = _ticks - day * kTicksPerDay;
    const std::chrono::year_month_day date{kFirstDay + std::chrono::days{day}};
    const int seconds = static_cast<int>(rest / TimeSpan::kTicksPerSecond);
    return {int(date.year()),
            int(unsigned(date.month())),
            int(unsigned(date.day())),
            seconds / 3600,
            seconds / 60 % 60,
            seconds % 60,
            static_cast<int>(rest % TimeSpan::kTicksPerSecond)};
}

int64_t DateTime::UnixSeconds() const { return FloorDivide(_ticks - kUnixEpoch, TimeSpan::kTicksPerSecond); }

DateTime DateTime::ToUtc() const {
    if (_kind == Kind::Utc) return *this;
    // The offset belongs to the UTC moment, so the first guess is corrected once.
    const Clock& clock = Clock::Current();
    // Suppose the offset goes from +1 to +2 hours at 01:00 UTC. A local 01:30 first gets +2, as if
    // it were 01:30 UTC; asked again for 23:30 UTC it gets +1, and the result is 00:30 UTC.
    int offset = clock.LocalOffsetSeconds(_ticks);
    offset = clock.LocalOffsetSeconds(_ticks - offset * TimeSpan::kTicksPerSecond);
    return DateTime(_ticks - offset * TimeSpan::kTicksPerSecond, Kind::Utc);
}

DateTime DateTime::ToLocal() const {
    if (_kind == Kind::Local) return *this;
    // Ticks of an unspecified kind are used as UTC here without a conversion.
    return DateTime(_ticks + Clock::Current().LocalOffsetSeconds(_ticks) * TimeSpan::kTicksPerSecond, Kind::Local);
}

std::string DateTime::Format(std::string_view pattern) const {
    if (pattern == "u") pattern = "yyyy-MM-dd HH:mm:ssZ";
    const Parts p = GetParts();
    std::string out;
    for (size_t i = 0; i < pattern.size();) {
        // A run of the same letter is one field, and its length sets the width: "M" writes 5, "MM"
        // writes 05.
        size_t count = 1;
        while (i + count < pattern.size() && pattern[i + count] == pattern[i]) ++count;
        const auto number = [&](int value) {
            std::string digits = std::to_string(value);
            // Only pads; a number longer than its field is not cut.
            if (digits.size() < count) digits.insert(0, count - digits.size(), '0');
            out += digits;
        };
        switch (pattern[i]) {
            case 'y': number(count > 2 ? p.year : p.year % 100); break;
            case 'M': number(p.month); break;
            case 'd': number(p.day); break;
            case 'H': number(p.hour); break;
            case 'm': number(p.minute); break;
            case 's': number(p.second); break;
            case 'f': {
                char fraction[16];
                std::snprintf(fraction, sizeof fraction, "%07d", p.ticks);
                // Takes the leading digits without rounding: 5'678'999 ticks give "567" for "fff".
                // More than seven letters still give seven digits.
                out.append(fraction, std::min<size_t>(count, 7));
                break;
            }
            case 'z': {
                const DateTime utc = ToUtc();
                // The offset is the distance between this reading and the same moment in UTC. The
                // number of z's makes no difference.
                out += OffsetText(_kind == Kind::Utc ? 0 : int((_ticks - utc._ticks) / TimeSpan::kTicksPerSecond));
                break;
            }
            default: out.append(count, pattern[i]);
        }
        i += count;
    }
    return out;
}

std::string DateTime::ToIso() const {
    std::string out = Format("yyyy-MM-ddTHH:mm:ss");
    // With a fraction other than zero, the loop below stops at a digit and can't eat the point:
    // half a second becomes ".5".
    if (_ticks % TimeSpan::kTicksPerSecond != 0) {
        out += Format(".fffffff");
        while (out.back() == '0') out.pop_back();
    }
    if (_kind == Kind::Utc) out += 'Z';
    if (_kind == Kind::Local) out += Format("zzz");
    return out;
}

std::optional<DateTime> DateTime::FromIso(std::string_view text) {
    Parts p;
    if (!TakeDigits(text, 4, p.year) || !TakeChar(text, "-") || !TakeDigits(text, 2, p.month) || !TakeChar(text, "-") ||
        !TakeDigits(text, 2, p.day)) {
        return std::nullopt;
    }
    if (TakeChar(text, "T ")) {
        if (!TakeDigits(text, 2, p.hour) || !TakeChar(text, ":") || !TakeDigits(text, 2, p.minute)) return std::nullopt;
        if (TakeChar(text, ":") && !TakeDigits(text, 2, p.second)) return std::nullopt;
        if (TakeChar(text, ".")) {
            // The first digit is worth a tenth of a second, so ".25" adds 2'000'000 and 500'000
            // ticks. After the seventh digit the worth is 0, and further digits are read without
            // effect.
            int digit = 0, worth = 1'000'000;
            while (TakeDigits(text, 1, digit)) {
                p.ticks += digit * worth;
                worth /= 10;
            }
        }
    }
    const std::chrono::year_month_day date = std::chrono::year{p.year} / p.month / p.day;
    // ok() refuses dates such as 30 February but accepts year 0, hence the check of its own.
    if (!date.ok() || p.year < 1 || p.hour > 23 || p.minute > 59 || p.second > 59) return std::nullopt;

    if (text.empty()) return DateTime(p, Kind::Unspecified);
    if (text == "Z") return DateTime(p, Kind::Utc);
    // Must be read before TakeChar() removes the sign.
    const bool west = text[0] == '-';
    int hours = 0, minutes = 0;
    if (!TakeChar(text, "+-") || !TakeDigits(text, 2, hours)) return std::nullopt;
    // The colon is optional, so "+0200" is read as well.
    TakeChar(text, ":");
    if (!TakeDigits(text, 2, minutes) || !text.empty()) return std::nullopt;
    const TimeSpan offset = TimeSpan::Minutes(hours * 60 + minutes);
    // The text's own offset is not kept: 12:00+02:00 becomes 10:00 UTC, then the local time of the
    // current clock.
    return (DateTime(p, Kind::Utc) - (west ? -offset : offset)).ToLocal();
}

}  // namespace Engine
