#include "Game/Start.h"

int main() { return ZazaVediv::Plonko::RunProgram(); }
