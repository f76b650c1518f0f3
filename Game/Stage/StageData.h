#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Game/Stage/ChestData.h"
#include "Game/Stage/DistributedRandom.h"

namespace ZazaVediv::Plonko {

// What one hero did in a stage.
struct HeroUsageData {
    int level = 0;
    int damage = 0;
    int hits = 0;
    int moves = 0;
};

// The stage being played: what the table says about it, and what has happened so far.
struct StageData {
    int level = 0;
    int waveCount = 0;
    int currentWaveIndex = 0;
    int liveEventOffset = 0;
    std::vector<int> strongEnemySpawnWaves;
    float strongSpawnChance = 0;
    int chestWave = 0;
    std::vector<int> superStrongEnemySpawnWaves;
    int shieldedEnemyStartLevel = 0;
    int maxShieldedEnemy = 0;
    int rangedEnemyStartLevel = 0;
    int maxRangedEnemy = 0;
    std::map<std::string, DistributedRandom> enemyCounts;
    std::vector<std::vector<int>> waves;  // the fixed waves of the first stages, six lanes a row

    // From here on the tables say nothing.

    bool isChestDropped = false;
    bool isKeyDropped = false;
    bool isKeyAnimationFinished = false;
    std::vector<float> attackDurations;
    float duration = 0;
    int index = 0;  // attempts at this stage, this one included
    int attackCount = 0;
    int hitCount = 0;
    int goldEarned = 0;
    int goldSpent = 0;
    int diamondEarned = 0;
    int damageTaken = 0;
    int damageDealt = 0;
    int enemiesKilled = 0;
    int initialTotalUnitDamage = 0;
    int commanderHealth = 0;
    int fastForwardUsed = 0;
    int cancelAttackUsed = 0;
    int xpEarned = 0;
    int deathWave = 0;
    int useableLightningPowerUp = 0;
    int useableMeteorPowerUp = 0;
    std::optional<ChestData> chest;  // caught, and not yet among those that the player holds
    std::map<std::string, int> powerUpCounts;
    std::map<std::string, HeroUsageData> heroUsage;
    std::map<std::string, int> enemyDamages;  // by the short names of the analytics

    FIELDS(StageData, waveCount, liveEventOffset, strongEnemySpawnWaves, strongSpawnChance, chestWave,
           superStrongEnemySpawnWaves, shieldedEnemyStartLevel, maxShieldedEnemy, rangedEnemyStartLevel, maxRangedEnemy,
           enemyCounts, waves)
};

// The stage, and the live event that it belongs to.
struct WorldData {
    StageData stage;
    std::string eventId;  // empty for an ordinary stage
};

}  // namespace ZazaVediv::Plonko
