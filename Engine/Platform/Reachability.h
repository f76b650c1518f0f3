#pragma once

#include <optional>

namespace Engine {

// How the machine could reach the network, as far as it knows; a server may still be out of reach.
enum class Reachability { None, Carrier, Local };

// Quick enough to ask before every request.
Reachability CurrentReachability();

// For tests: the answer from now on, until it is given back to the machine with nothing.
void SetReachability(std::optional<Reachability> reachability);

}  // namespace Engine
