#pragma once

#include <map>
#include <string>
#include <string_view>

#include "Game/Stage/StageData.h"

// The stage being played: its content, and what has happened in it so far.
namespace ZazaVediv::Plonko::StageUtils {

// Throws when no stage is played.
StageData& Stage();

// From here on every new stage notes what army and wall it began with, and shows its power-ups.
void ListenToStages();

int GetStage();
int GetStageIndex();
int GetChestWave();
// The wave reached; 0 when no stage is played.
int GetLastWavePlayed();

// Whether a boss comes with that wave, the first one being 1.
bool IsBossWave(int wave);

// What has happened so far

float GetStageTimeElapsed();
void AddStageTimeElapsed(float seconds);
// Over the stage's attacks; 0 before the first one.
float GetAverageAttackDuration();
float GetMaxAttackDuration();
void AddAttackDuration(float seconds);

int GetAttackCount();
void IncreaseAttackCount();
int GetHitCount();
void IncreaseHitCount();
int GetFastForwardUsed();
void IncreaseFastForwardUsed();
int GetCancelAttackUsed();
void IncreaseCancelAttackUsed();
int GetEnemyKilled();
void IncreaseEnemyKilled();

int GetGoldEarned();
void AddGoldEarned(int gold);
int GetDiamondEarned();
void AddDiamondEarned(int diamonds);
int GetGoldSpend();
void AddGoldSpend(int gold);
int GetXpEarned();
void AddXpEarned(int experience);
int GetDamageTaken();
void AddDamageTaken(int damage);
int GetDamageDealt();
void AddDamageDealt(int damage);

int GetInitialArmyDamage();
void SetInitialArmyDamage(int damage);
// The army's damage as it is now.
int GetFinalArmyDamage();
int GetCommanderHealth();
void SetCommanderHealth(int health);
int GetDeathWave();
void SetDeathWave(int wave);

const std::map<std::string, int>& GetUsedPowerUps();
void UsePowerUp(const std::string& id);
const std::map<std::string, HeroUsageData>& GetUsedHeroes();
void UseHeroUnit(const std::string& id, int level);
void GiveDamageWithHeroUnit(const std::string& id, int level, int damage);
const std::map<std::string, int>& GetEnemyDamages();
// Damage to the commander by that kind of enemy.
void GiveDamageWithEnemies(std::string_view type, int damage);
// The kind's short name in the analytics; empty for kinds that have none.
std::string_view GetAnalyticsIdOfEnemy(std::string_view type);

// The damage of shots that are on their way to the wall. Add it when one is fired and its negative when it lands.
int UpcomingRangedEnemyDamage();
void AddRangedEnemyDamageToHappen(int damage);

// Chest and key

bool IsChestDropped();
void SetChestDropped(bool value);
void DropChest(int gold, int diamonds, int earnedStage);
// A dropped chest pays all the gold that the stage could have paid: what was earned, what the living enemies are worth,
// and GetPossibleGold(), that of the waves to come.
void AddSoftCurrencyToChest(int liveEnemyReward);
int GetPossibleGold();
// Gives the player the chest that dropped, if one did.
void RewardChest();
void RewardEventChest();

bool IsKeyDropped();
void GiveKey();
bool IsKeyAnimationFinished();
void KeyAnimationFinished();

// Power-ups: damage of one strike, and the charges that are left

int GetMeteorStrikeDamage();
int GetLightningStrikeDamage();
bool CanCastMeteorStrike();
bool CanCastLightningStrike();
int GetUseableMeteorCount();
int GetUseableLightningCount();
void ReduceUseableMeteor();
void ReduceUseableLightning();
// Both write the "ui" values that show them.
void UpdateUseablePowerUpCounts();
void UpdatePowerUpsDamage();

}  // namespace ZazaVediv::Plonko::StageUtils
