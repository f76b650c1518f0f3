#pragma once

namespace ZazaVediv::Plonko {

// Checks the game's tables, takes up what the player kept and opens the scene. The screen has to be open. A table that
// breaks a rule throws a ContentError.
void StartGame();

}  // namespace ZazaVediv::Plonko
