#pragma once

#include <functional>
#include <string>

#include "Engine/Core/Event.h"

namespace Engine {

// The desktop around the program's window. The Open functions return false when it is known at once that no program
// opens the address or file.
class Desktop {
  public:
    // Opens a web page or an e-mail ("mailto:"). Other addresses could start any program, so they are refused.
    static bool OpenAddress(const std::string& address);
    // Opens a web page whose address holds a secret. Everybody on the machine can see a browser's arguments, so it gets
    // a local page that only the player can read and that redirects to the address. The caller deletes that file.
    static bool OpenSecretAddress(const std::string& address, const std::string& page);
    static bool OpenFile(const std::string& path);
    // No program has opened that address or file, which may take a few seconds to find out. Raised in a later frame.
    static Event<const std::string&> OnNotOpened;

    // Brings the program's window to the front, also when it was minimised.
    static void ShowWindow();

    // Logs why the program cannot go on, and shows it in a message box: players who start it from a menu see no log.
    static void ShowError(const std::string& text);

    // Opens an address; tests and scripted runs put their own function in its place.
    static std::function<bool(const std::string& address)> opener;
};

}  // namespace Engine
