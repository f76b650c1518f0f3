#pragma once

#include "Engine/Core/DateTime.h"

namespace Engine {

// Whoever notes a moment and later counts from it asks this first. One that lies in the future was noted by a clock
// that ran ahead: it becomes now. True says that it was so. What is kept beyond this run must then be written anew, or
// it would be "now" at every start and never pass.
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
