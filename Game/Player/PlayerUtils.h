#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string_view>

#include "Engine/Core/Event.h"
#include "Game/Player/Currency.h"
#include "Game/Player/GameData.h"

// What the game, the battle and the screens ask about the player, and how they change the record. Every change
// refreshes the "ui" values that show it. The other files PlayerUtils*.h add to this namespace.
namespace ZazaVediv::Plonko::PlayerUtils {

// The root of the game's state, which lives from start-up to the end of the program. Throws before start-up.
GameData& GetGame();
CommanderData& Commander();  // the part of the record that buys and upgrades
bool HasGame();
// It also stands in the configuration, as the GameData* "game_data" of the section "game_context".
void SetGame(std::unique_ptr<GameData> game);
// From here on every new stage begins with a full wall, and the first one without experience.
void ListenToStages();

// Currencies: diamonds for Hard, gold for anything else.

// The new balance.
inline Engine::Event<Currency, int> OnCurrencyChanged;

int GetCurrency(Currency currency);
bool HasEnoughCurrency(int amount, Currency currency);
// False, and nothing happens, when the balance is too low.
bool SpendCurrency(int amount, Currency currency);
void EarnCurrency(int amount, Currency currency, bool save);
void SetCurrency(Currency currency, int amount, bool save);

// The commander's experience and level

inline Engine::Event<> OnPlayerLevelUp;

int64_t GetXP();
void SetXPTo(int64_t experience, bool save);
void GainExperience(int amount, bool save);
int64_t GetXpRequiredForNextLevel();
// All that was gathered since the first level.
int64_t GetTotalXP();
bool CanAdvanceLevel();
// One level up if the experience reaches; what is left of it is lost.
bool AdvanceLevel();
int GetCommanderLevel();
void SetCommanderLevel(int level);

// Stages, and the waves of the one being played

inline Engine::Event<> OnStageLevelUp;

// Builds the world of the player's stage, which counts as one more attempt at it.
GameData& CreateWorld();
int GetCurrentStage();
// The first stages can't be left, and who fails there simply tries again: nothing stays until they are won.
bool IsInFirstStages();
void SetCurrentStage(int level);
void AdvanceStage();
void AdvanceWave();
int GetCurrentWave();
int GetWaveCount();
bool AreWavesFinished();
bool CanSeeEvent();
bool CanJoinEvent();

// Chests that wait to be opened, oldest first

void GiveStageChest(const ChestData& chest, bool save);
// Empty before start-up.
const std::vector<ChestData>& GetChests();
int GetChestCount();
std::optional<ChestData> GetFirstChest();
std::optional<ChestData> GetLastChest();
// Takes one such chest out of the record.
void OpenChest(const ChestData& chest, bool save);
void RemoveLastChest();

// What the player has bought

bool CanSeeAds();
void SetCanSeeAds(bool value, bool save);
bool DidIAP();
void SetDidIAP(bool value, bool save);
bool HasRemoveAds();
void AddRemoveAds();
bool HasSkipRV();
void AddSkipRV();
void SetSkipRV(bool value);
bool HasStarterPack();
// The starter pack also removes the ads.
void AddStarterPack();

// Tournaments. Badge 1 is the best, 0 is none.

int GetStars();
void SetStars(int starCount, bool save);
bool HaveEnoughStarForTournament();
int GetHighestBadge();
void SetHighestBadge(int badgeId);
int GetCurrentBadge();
void SetCurrentBadge(int badgeId);
int LastBadgeGained();
int CalculateHigherBadge(int firstBadgeId, int secondBadgeId);
int GetHardCurrencyForCurrentBadge();
void GainHardCurrencyForBadge();
void ResetPlayerName();

// The commander's health at the start of a stage.
int GetWallMaxHealth();
int GetUnitsDamage(UnitType row);
int GetTotalArmyDamage();
// The health of that kind of enemy at the player's stage.
int GetEnemyTypeHealth(std::string_view type);

const std::vector<std::shared_ptr<TutorialData>>& GetTutorials();

}  // namespace ZazaVediv::Plonko::PlayerUtils
