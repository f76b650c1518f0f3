#pragma once

namespace ZazaVediv::Plonko {

// Makes the scripts of the screens known to scene files.
void RegisterInterfaceScripts();

}  // namespace ZazaVediv::Plonko
