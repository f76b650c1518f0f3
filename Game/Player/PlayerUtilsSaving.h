#pragma once

#include <memory>

#include "Game/Player/GameData.h"

namespace ZazaVediv::Plonko {

namespace PlayerUtils {

// Writes the whole record. Every change that matters ends in this. A chest that was caught in the running stage is
// among those that wait, as it is the player's whatever ends the program.
void Save();
// The stored record, brought to today's form when it is an old one, or that of a new player.
PlayerData Load();

}  // namespace PlayerUtils

namespace GameFactory {

// The root of the game's state at start-up, with player and heroes loaded.
std::unique_ptr<GameData> Create();

}  // namespace GameFactory
}  // namespace ZazaVediv::Plonko
