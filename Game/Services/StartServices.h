#pragma once

#include <functional>
#include <string>

namespace ZazaVediv::Plonko {

// Starts the framework and the game's own services. Calls back when every service is there, some frames later: the
// player may have questions to answer first.
void StartServices(std::function<void()> whenStarted);
bool HaveServicesStarted();

// Everything: also reserve copies, and files that were set aside because nobody could read them. Nothing is kept from
// then on, whatever the game may still store until it ends. Gives the folder in which something could not be deleted,
// if there is one.
std::string DeleteAllDataFromDevice();

}  // namespace ZazaVediv::Plonko
