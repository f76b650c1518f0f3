#pragma once

#include <functional>
#include <string>

#include "Engine/Core/Event.h"

namespace Engine {

// What lies around the program's window. What is handed over to the player's other programs comes back as false when it
// is known at once that none takes it.
class Desktop {
  public:
    // A web page or a letter ("mailto:"). Other kinds of address could start any program, so they are refused.
    static bool OpenAddress(const std::string& address);
    // A web page whose address holds a secret. Everybody on the machine can see with which arguments the browser runs,
    // so it gets a page of our own that only the player can read, and that leads on. Whoever calls removes that file.
    static bool OpenSecretAddress(const std::string& address, const std::string& page);
    static bool OpenFile(const std::string& path);
    // No program has opened that address or file, which may take a few seconds to find out. Raised in a later frame.
    static Event<const std::string&> OnNotOpened;

    // Our window comes back, if it was minimised, and before all others.
    static void ShowWindow();

    // Logs why the program cannot go on, and shows it in a box of the desktop: who started it from a menu sees no log.
    static void ShowError(const std::string& text);

    // Who takes addresses instead of the desktop; for tests and scripted runs.
    static std::function<bool(const std::string& address)> opener;
};

}  // namespace Engine
