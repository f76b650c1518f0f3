#pragma once

#include <optional>

namespace ZazaVediv::Plonko {

// Passes a link into the game on to AppLinks. Any other argument is answered in the terminal, and the program has to
// end with the returned status.
std::optional<int> AnswerCommandLine(int argc, char** argv);

}  // namespace ZazaVediv::Plonko
