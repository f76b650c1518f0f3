/*
 * Reads the running stage's record for whoever needs its figures. The accessors go through Stage,
 * which finds the record in the game's world and throws when there is no world. Two differ:
 * GetLastWavePlayed checks for the world itself, and GetFinalArmyDamage asks the player's army
 * instead. The figures are live and change while the stage goes on.
 */
#include "Game/Core/StageUtils.h"

#include <algorithm>
#include <numeric>

#include "Engine/Core/Error.h"
#include "Game/Core/PlayerUtils.h"

namespace ZazaVediv::Plonko::StageUtils {

StageData& Stage() {
    auto& world = PlayerUtils::GetGame().world;
    // The reference points into the world and must not be kept beyond it.
    return Engine::Need(world ? &world->stage : nullptr, "the stage being played");
}

int GetStage() { return Stage().level; }
int GetStageIndex() { return Stage().index; }
int GetChestWave() { return Stage().chestWave; }
// Without a world this gives 0, but before start-up GetGame still throws.
int GetLastWavePlayed() { return PlayerUtils::GetGame().world ? Stage().currentWaveIndex : 0; }
float GetStageTimeElapsed() { return Stage().duration; }

float GetAverageAttackDuration() {
    const auto& attacks = Stage().attackDurations;
    if (attacks.empty()) return 0;
    // The sum takes the type of its start value, so 0.0f keeps the fractions: 1.5 and 2 give 3.5 /
    // 2 = 1.75.
    return std::accumulate(attacks.begin(), attacks.end(), 0.0f) / static_cast<float>(attacks.size());
}

float GetMaxAttackDuration() {
    const auto& attacks = Stage().attackDurations;
    // The maximum of an empty range is undefined, hence the test.
    return attacks.empty() ? 0 : std::ranges::max(attacks);
}

int GetAttackCount() { return Stage().attackCount; }
int GetHitCount() { return Stage().hitCount; }
int GetFastForwardUsed() { return Stage().fastForwardUsed; }
int GetCancelAttackUsed() { return Stage().cancelAttackUsed; }
int GetGoldEarned() { return Stage().goldEarned; }
int GetDiamondEarned() { return Stage().diamondEarned; }
int GetGoldSpend() { return Stage().goldSpent; }
int GetXpEarned() { return Stage().xpEarned; }
int GetDamageTaken() { return Stage().damageTaken; }
int GetDamageDealt() { return Stage().damageDealt; }
int GetEnemyKilled() { return Stage().enemiesKilled; }
int GetInitialArmyDamage() { return Stage().initialTotalUnitDamage; }
int GetFinalArmyDamage() { return PlayerUtils::GetTotalArmyDamage(); }
int GetCommanderHealth() { return Stage().commanderHealth; }
int GetDeathWave() { return Stage().deathWave; }
int GetUseableLightningCount() { return Stage().useableLightningPowerUp; }
int GetUseableMeteorCount() { return Stage().useableMeteorPowerUp; }

// These three lend the stage's own maps; copy what has to outlast the stage.
const std::map<std::string, int>& GetUsedPowerUps() { return Stage().powerUpCounts; }
const std::map<std::string, HeroUsageData>& GetUsedHeroes() { return Stage().heroUsage; }
const std::map<std::string, int>& GetEnemyDamages() { return Stage().enemyDamages; }

}  // namespace ZazaVediv::Plonko::StageUtils
