#pragma once

#include <map>
#include <string>

#include "Game/Core/StageData.h"

// The stage being played: its content, and what has happened in it so far.
namespace ZazaVediv::Plonko::StageUtils {

// Throws when no stage is played.
StageData& Stage();

int GetStage();
int GetStageIndex();
int GetChestWave();
// The wave reached; 0 when no stage is played.
int GetLastWavePlayed();
float GetStageTimeElapsed();
// Over the stage's attacks; 0 before the first one.
float GetAverageAttackDuration();
float GetMaxAttackDuration();

int GetAttackCount();
int GetHitCount();
int GetFastForwardUsed();
int GetCancelAttackUsed();
int GetGoldEarned();
int GetDiamondEarned();
int GetGoldSpend();
int GetXpEarned();
int GetDamageTaken();
int GetDamageDealt();
int GetEnemyKilled();
int GetInitialArmyDamage();
// The army's damage as it is now.
int GetFinalArmyDamage();
int GetCommanderHealth();
int GetDeathWave();
int GetUseableLightningCount();
int GetUseableMeteorCount();

const std::map<std::string, int>& GetUsedPowerUps();
const std::map<std::string, HeroUsageData>& GetUsedHeroes();
const std::map<std::string, int>& GetEnemyDamages();

}  // namespace ZazaVediv::Plonko::StageUtils
