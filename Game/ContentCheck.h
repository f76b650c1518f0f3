#pragma once

namespace ZazaVediv::Plonko {

// Reads the settings and every table that ship with the game and checks what the rules of the game rely on: that each
// stage can be won, that nothing asks for a row that is not there. Throws a ContentError that names file, row and field
// of the first thing that is wrong; the program does not start then.
void CheckContent();

}  // namespace ZazaVediv::Plonko
