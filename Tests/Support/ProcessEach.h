#pragma once

#include <set>
#include <string>

// A suite's tests share a process. Where they change global state, such as the services or the game itself,
// PROCESS_EACH(TheSuite); beside them gives each a process of its own.
#define PROCESS_EACH(Suite) static const bool k##Suite##Apart = SuitesApart().insert(#Suite).second

inline std::set<std::string>& SuitesApart() {
    static std::set<std::string> names;
    return names;
}
