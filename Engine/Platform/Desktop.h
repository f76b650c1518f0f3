#pragma once

#include <functional>
#include <string>

namespace Engine {

// What lies around the program's window. Things that are handed over to the player's other programs tell whether
// somebody took them.
class Desktop {
  public:
    // A web page or a letter ("mailto:"). Other kinds of address could start any program, so they are refused.
    static bool OpenAddress(const std::string& address);
    static bool OpenFile(const std::string& path);

    // Our window comes back, if it was minimised, and before all others.
    static void ShowWindow();

    // Logs why the program cannot go on, and shows it in a box of the desktop: who started it from a menu sees no log.
    static void ShowError(const std::string& text);

    // Who takes addresses instead of the desktop; for tests and scripted runs.
    static std::function<bool(const std::string& address)> opener;
};

}  // namespace Engine
