#pragma once

namespace ZazaVediv::Plonko {

// Takes what the player kept and opens the game's scene. The screen has to be open.
void StartGame();

}  // namespace ZazaVediv::Plonko
