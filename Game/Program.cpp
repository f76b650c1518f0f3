/*
 * Starts the game through RunProgram and returns its result as the exit code.
 */
#include "Game/Start.h"

int main(int argc, char** argv) { return ZazaVediv::Plonko::RunProgram(argc, argv); }
