#pragma once

#include <functional>
#include <string>

namespace Engine {

// Hands things over to the player's other programs. Both tell whether somebody took them.
class Desktop {
  public:
    // A web page or a letter ("mailto:"). Other kinds of address could start any program, so they are refused.
    static bool OpenAddress(const std::string& address);
    static bool OpenFile(const std::string& path);

    // Who takes addresses instead of the desktop; for tests and scripted runs.
    static std::function<bool(const std::string& address)> opener;
};

}  // namespace Engine
