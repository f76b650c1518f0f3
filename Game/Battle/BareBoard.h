#pragma once

// The battle without any screen around it. The player's record has to be there first.
namespace ZazaVediv::Plonko::BareBoard {

// Puts the board into the scene and makes ready all that a battle needs.
void Open();
// The same, and plays the player's stages one after the other, a lost one again.
void Play();

}  // namespace ZazaVediv::Plonko::BareBoard
