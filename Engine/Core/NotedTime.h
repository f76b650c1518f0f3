#pragma once

#include "Engine/Core/DateTime.h"

namespace Engine {

// Call this before counting from a stored time. One in the future was stored while the clock was ahead: it is set to
// now, and the result is true. Then store it again, or it would be set to now at every start and never pass.
inline bool MendIfAhead(int64_t& notedUnixSeconds) {
    const int64_t now = DateTime::UtcNow().UnixSeconds();
    if (notedUnixSeconds <= now) return false;
    notedUnixSeconds = now;
    return true;
}

// The same with a reading of the UTC clock.
inline bool MendIfAhead(DateTime& notedUtc) {
    const DateTime now = DateTime::UtcNow();
    if (notedUtc <= now) return false;
    notedUtc = now;
    return true;
}

}  // namespace Engine
