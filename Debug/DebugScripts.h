#pragma once

namespace ZazaVediv::Plonko::Debug {

// Makes all scripts of this room known to its scene files.
void RegisterDebugScripts();

}  // namespace ZazaVediv::Plonko::Debug
