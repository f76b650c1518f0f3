#pragma once

#include <memory>

#include "Game/Player/GameData.h"

namespace ZazaVediv::Plonko {

namespace PlayerUtils {

// Writes the whole record. Every change that matters ends in this.
void Save();
// The stored record, brought to today's form when it is an old one, or that of a new player.
PlayerData Load();

}  // namespace PlayerUtils

namespace GameFactory {

// The root of the game's state at start-up, with player and heroes loaded.
std::unique_ptr<GameData> Create();

}  // namespace GameFactory
}  // namespace ZazaVediv::Plonko
