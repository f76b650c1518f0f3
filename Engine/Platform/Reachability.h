#pragma once

#include <optional>

namespace Engine {

// How the machine could reach the network, as far as it knows; a server may still be out of reach.
enum class Reachability { None, Carrier, Local };

// Quick enough to ask before every request.
Reachability CurrentReachability();

// For tests: sets the answer from now on. With std::nullopt the machine is asked again.
void SetReachability(std::optional<Reachability> reachability);

}  // namespace Engine
