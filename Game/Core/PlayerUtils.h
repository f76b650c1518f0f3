#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "Game/Core/Currency.h"
#include "Game/Core/GameData.h"

// What the game, the battle and the screens ask about the player, and how they change the record. The operations on
// the "ui" values stand in Game/Interface/PlayerValues.h, those on buildings and army rows in Game/Core/Upgrades.h.
namespace ZazaVediv::Plonko::PlayerUtils {

// The root of the game's state, which lives from start-up to the end of the program. Throws before start-up.
GameData& GetGame();
bool HasGame();
void SetGame(std::unique_ptr<GameData> game);

// Diamonds for Hard, gold for anything else.
int GetCurrency(Currency currency);
bool HasEnoughCurrency(int amount, Currency currency);

int GetCommanderLevel();
int64_t GetXpRequiredForNextLevel();
int GetCurrentStage();
int GetStars();
// 0 before start-up.
int GetChestCount();

int GetUnitsDamage(UnitType row);
int GetTotalArmyDamage();

}  // namespace ZazaVediv::Plonko::PlayerUtils
