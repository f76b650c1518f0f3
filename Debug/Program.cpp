#include "Debug/OptionsPanel.h"
#include "Game/Start.h"

// The game as its testers have it.
int main() { return ZazaVediv::Plonko::RunProgram(ZazaVediv::Plonko::Debug::OptionsPanel::Install); }
