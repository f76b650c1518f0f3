#pragma once

#include <string_view>

namespace Engine {

// Writes the exception that is being handled to the exception log.
void ReportCurrentException(std::string_view where);

// Runs one call of game code on behalf of the engine. An exception that escapes it ends that call only. Tells whether
// the call ran to its end.
template <class Call>
bool Guarded(std::string_view where, Call&& call) {
    try {
        call();
        return true;
    } catch (...) {
        ReportCurrentException(where);
        return false;
    }
}

}  // namespace Engine
