#pragma once

#include <string>

#include "Game/Player/GameData.h"

// Makes the player's record: a new one from the tables, or a stored one.
namespace ZazaVediv::Plonko::PlayerFactory {

// What its own table gives a new player.
PlayerData LoadDefaults();
// A new player with army, buildings and tutorials.
PlayerData CreateDefault();
// Throws a FormatError for a text that is no player's record.
PlayerData LoadFromSavedData(const std::string& json);
// The player's name in tournaments; a new guest name when there is none yet.
std::string UpdateTournamentName(const PlayerData& player);
std::string NewGuestName();

}  // namespace ZazaVediv::Plonko::PlayerFactory
