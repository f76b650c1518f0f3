#pragma once

#include <string>

namespace Engine {

// Where files of the player lie, each folder in the place that the desktop has for it. Asking for one makes it.
class Folders {
  public:
    // What the program keeps for the player.
    static std::string Data();
    // Empties that folder, but for the claim of the running program. False when anything else could not be deleted.
    static bool DeleteData();
    // What players may change by hand.
    static std::string Configuration();
    // Pictures that the player takes out of the game.
    static std::string Pictures();

    // From now on all of them are that one folder: for scripted runs, and players who keep several games.
    static void KeepAllIn(const std::string& folder);
};

}  // namespace Engine
