#include "Debug/OptionsPanel.h"
#include "Game/Start.h"

// The game as its testers have it.
int main(int argc, char** argv) {
    return ZazaVediv::Plonko::RunProgram(argc, argv, ZazaVediv::Plonko::Debug::OptionsPanel::Install);
}
