#pragma once

namespace Engine {

// Runs the opened window until the player closes it, the system ends the program (SIGTERM, SIGINT) or the program ends
// itself: 60 frames a second, whatever the monitor does.
void RunOnDesktop();

}  // namespace Engine
