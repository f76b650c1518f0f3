#pragma once

#include <optional>

#include "Engine/Core/DateTime.h"

namespace ZazaVediv::Framework {

// A moment in UTC by the device's clock. It can be converted to the server's clock once the server's time is known.
// Stored as {"originalUtcValue": "2024-03-01T12:00:00Z"}.
class KDateTime {
  public:
    KDateTime() = default;
    explicit KDateTime(Engine::DateTime utcNow) : _originalUtcValue(utcNow) {}
    static KDateTime UtcNow() { return KDateTime(Engine::DateTime::UtcNow()); }

    Engine::DateTime OriginalUtcValue() const { return _originalUtcValue; }
    // On the server's clock, as far as it is known.
    Engine::DateTime UtcValue() const;
    static bool IsOnline() { return _onlineTimeDifference.has_value(); }
    // Tells what the server's clock says now, in seconds since 1970.
    static void SetOnlineTimestamp(int64_t onlineTimestamp);

    // Both on the device's clock.
    Engine::TimeSpan Subtract(const KDateTime& other) const { return _originalUtcValue - other._originalUtcValue; }
    KDateTime Subtract(Engine::TimeSpan span) const { return KDateTime(_originalUtcValue - span); }

    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        visit.Field("originalUtcValue", &KDateTime::_originalUtcValue);
    }

  private:
    static inline std::optional<Engine::TimeSpan> _onlineTimeDifference;  // device less server

    Engine::DateTime _originalUtcValue;
};

}  // namespace ZazaVediv::Framework
