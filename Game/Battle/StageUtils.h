#pragma once

#include <map>
#include <string>
#include <string_view>

#include "Engine/Core/Numbers.h"
#include "Game/Stage/StageData.h"

// The stage being played: its content, and what has happened in it so far. What its chest holds is told in
// StageEnd/ChestContent.h, its power-ups in PowerUps/PowerUpCharges.h.
namespace ZazaVediv::Plonko::StageUtils {

// Throws when no stage is played.
StageData& Stage();

// From here on every new stage notes what army and wall it began with, and shows its power-ups.
void ListenToStages();

inline int GetStage() { return Stage().level; }
inline int GetStageIndex() { return Stage().index; }
inline int GetChestWave() { return Stage().chestWave; }
// The wave reached; 0 when no stage is played.
int GetLastWavePlayed();

// What has happened so far. Very high stages fill an int.

inline float GetStageTimeElapsed() { return Stage().duration; }
inline void AddStageTimeElapsed(float seconds) { Stage().duration += seconds; }
// Over the stage's attacks; 0 before the first one.
float GetAverageAttackDuration();
float GetMaxAttackDuration();
inline void AddAttackDuration(float seconds) { Stage().attackDurations.push_back(seconds); }

inline int GetAttackCount() { return Stage().attackCount; }
inline void IncreaseAttackCount() { ++Stage().attackCount; }
inline int GetHitCount() { return Stage().hitCount; }
inline void IncreaseHitCount() { ++Stage().hitCount; }
inline int GetFastForwardUsed() { return Stage().fastForwardUsed; }
inline void IncreaseFastForwardUsed() { ++Stage().fastForwardUsed; }
inline int GetCancelAttackUsed() { return Stage().cancelAttackUsed; }
inline void IncreaseCancelAttackUsed() { ++Stage().cancelAttackUsed; }
inline int GetEnemyKilled() { return Stage().enemiesKilled; }
inline void IncreaseEnemyKilled() { ++Stage().enemiesKilled; }

inline void Grow(int& sum, int amount) { sum = Engine::Sum(sum, amount); }
inline int GetGoldEarned() { return Stage().goldEarned; }
inline void AddGoldEarned(int gold) { Grow(Stage().goldEarned, gold); }
inline int GetDiamondEarned() { return Stage().diamondEarned; }
inline void AddDiamondEarned(int diamonds) { Grow(Stage().diamondEarned, diamonds); }
inline int GetGoldSpend() { return Stage().goldSpent; }
inline void AddGoldSpend(int gold) { Grow(Stage().goldSpent, gold); }
inline int GetXpEarned() { return Stage().xpEarned; }
inline void AddXpEarned(int experience) { Grow(Stage().xpEarned, experience); }
inline int GetDamageTaken() { return Stage().damageTaken; }
inline void AddDamageTaken(int damage) { Grow(Stage().damageTaken, damage); }
inline int GetDamageDealt() { return Stage().damageDealt; }
inline void AddDamageDealt(int damage) { Grow(Stage().damageDealt, damage); }

inline int GetInitialArmyDamage() { return Stage().initialTotalUnitDamage; }
inline void SetInitialArmyDamage(int damage) { Stage().initialTotalUnitDamage = damage; }
// The army's damage as it is now.
int GetFinalArmyDamage();
inline int GetCommanderHealth() { return Stage().commanderHealth; }
inline void SetCommanderHealth(int health) { Stage().commanderHealth = health; }
inline int GetDeathWave() { return Stage().deathWave; }
inline void SetDeathWave(int wave) { Stage().deathWave = wave; }

inline const std::map<std::string, int>& GetUsedPowerUps() { return Stage().powerUpCounts; }
inline void UsePowerUp(const std::string& id) { ++Stage().powerUpCounts[id]; }
inline const std::map<std::string, HeroUsageData>& GetUsedHeroes() { return Stage().heroUsage; }
void UseHeroUnit(const std::string& id, int level);
void GiveDamageWithHeroUnit(const std::string& id, int level, int damage);
inline const std::map<std::string, int>& GetEnemyDamages() { return Stage().enemyDamages; }
// Damage to the commander by that kind of enemy.
void GiveDamageWithEnemies(std::string_view type, int damage);
// The kind's short name in the analytics; empty for kinds that have none.
std::string_view GetAnalyticsIdOfEnemy(std::string_view type);

// The damage of shots that are on their way to the wall. Add it when one is fired and its negative when it lands.
int UpcomingRangedEnemyDamage();
void AddRangedEnemyDamageToHappen(int damage);

inline bool IsChestDropped() { return Stage().isChestDropped; }
inline void SetChestDropped(bool value) { Stage().isChestDropped = value; }
inline bool IsKeyDropped() { return Stage().isKeyDropped; }
inline void GiveKey() { Stage().isKeyDropped = true; }
inline bool IsKeyAnimationFinished() { return Stage().isKeyAnimationFinished; }
inline void KeyAnimationFinished() { Stage().isKeyAnimationFinished = true; }

}  // namespace ZazaVediv::Plonko::StageUtils
