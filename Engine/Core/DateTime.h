#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// A length of time in steps of 100 ns.
struct TimeSpan {
    int64_t ticks = 0;

    static constexpr int64_t kTicksPerSecond = 10'000'000;
    static constexpr TimeSpan Seconds(double seconds) {
        return {static_cast<int64_t>(seconds * static_cast<double>(kTicksPerSecond))};
    }
    static constexpr TimeSpan Minutes(double minutes) { return Seconds(minutes * 60); }
    static constexpr TimeSpan Hours(double hours) { return Seconds(hours * 3600); }
    static constexpr TimeSpan Days(double days) { return Seconds(days * 86400); }

    constexpr double TotalSeconds() const { return static_cast<double>(ticks) / kTicksPerSecond; }

    friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;
    friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.ticks + b.ticks}; }
    friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.ticks - b.ticks}; }
    friend constexpr TimeSpan operator-(TimeSpan a) { return {-a.ticks}; }
};

// A point in time in steps of 100 ns since the beginning of year 1, marked as UTC, local or unspecified. The standard
// clock's time points cannot hold year 1, and stored records carry such dates.
class DateTime {
  public:
    enum class Kind { Unspecified, Utc, Local };
    struct Parts {
        int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, ticks = 0;
    };

    DateTime() = default;
    explicit constexpr DateTime(int64_t ticks, Kind kind = Kind::Unspecified) : _ticks(ticks), _kind(kind) {}
    DateTime(const Parts& parts, Kind kind);

    static DateTime UtcNow();
    static DateTime Now();
    // Throws outside the years 1 to 9999.
    static DateTime FromUnixSeconds(int64_t seconds);

    int64_t Ticks() const { return _ticks; }
    Kind GetKind() const { return _kind; }
    Parts GetParts() const;
    // Whole seconds since 1970, rounded down, of the clock reading as it stands.
    int64_t UnixSeconds() const;
    // The same moment in UTC or local time. An unspecified one counts as local for ToUtc, as UTC for ToLocal.
    DateTime ToUtc() const;
    DateTime ToLocal() const;

    // Written by a pattern of yyyy MM dd HH mm ss fff zzz, or "u" for "yyyy-MM-dd HH:mm:ssZ".
    std::string Format(std::string_view pattern) const;
    // ISO 8601 with only the fraction that is there; "Z" for UTC, "+02:00" for local time.
    std::string ToIso() const;
    // Reads what ToIso writes, and the same with a blank for the "T" or without a time.
    static std::optional<DateTime> FromIso(std::string_view text);

    // Only the clock readings are compared.
    friend bool operator==(DateTime a, DateTime b) { return a._ticks == b._ticks; }
    friend auto operator<=>(DateTime a, DateTime b) { return a._ticks <=> b._ticks; }
    friend TimeSpan operator-(DateTime a, DateTime b) { return {a._ticks - b._ticks}; }
    friend DateTime operator+(DateTime a, TimeSpan b) { return DateTime(a._ticks + b.ticks, a._kind); }
    friend DateTime operator-(DateTime a, TimeSpan b) { return DateTime(a._ticks - b.ticks, a._kind); }

  private:
    int64_t _ticks = 0;
    Kind _kind = Kind::Unspecified;
};

}  // namespace Engine
