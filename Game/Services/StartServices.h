#pragma once

#include <functional>
#include <string>

namespace ZazaVediv::Plonko {

// Starts the framework and the game's own services. Calls back when every service is there, some frames later: the
// player may have questions to answer first.
void StartServices(std::function<void()> whenStarted);
bool HaveServicesStarted();

// Deletes everything in the player's data folder, reserve copies and unreadable files included. What the game stores
// from then on is not written any more. Returns the folder if something in it could not be deleted, else an empty text.
std::string DeleteAllDataFromDevice();

}  // namespace ZazaVediv::Plonko
