#pragma once

#include <optional>

namespace ZazaVediv::Plonko {

// What the program was started with: nothing, or a link into the game, which AppLinks takes. All else is answered in
// the terminal, and the program ends with the status that is given back.
std::optional<int> AnswerCommandLine(int argc, char** argv);

}  // namespace ZazaVediv::Plonko
