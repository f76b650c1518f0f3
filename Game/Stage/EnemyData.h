#pragma once

#include <map>
#include <string>
#include <vector>

#include "Game/Core/Modifier.h"
#include "Game/Stage/GridTypes.h"

namespace ZazaVediv::Plonko {

// How likely a kind of enemy comes in one region of the map.
struct SpawnProbability {
    std::string type;
    int region = 0;   // from 1
    float ratio = 0;  // 0.2 for one in five
    int maxConcurrentAmount = 0;

    FIELDS(SpawnProbability, type, region, ratio, maxConcurrentAmount)
};

// One kind of enemy, as its table gives it or as it is at one stage.
struct EnemyData {
    std::string id;
    std::string type;  // "standard", "strong", "superstrong" ...
    int health = 0;
    std::vector<Modifier> healthModifiers;
    std::map<int, int> healthOverrides;  // by stage
    int damage = 0;                      // to the wall
    bool isRanged = false;
    float rangedProbability = 0;  // percent
    bool hasShield = false;
    float shieldProbability = 0;  // percent
    int currencyReward = 0;
    std::vector<Modifier> currencyModifiers;
    int xpReward = 0;
    float xpMultiplier = 0;
    Size size;
    std::string prefab;
    int speed = 0;  // rows a move
    float heal = 0;
    bool isGhost = false;
    std::vector<SpawnProbability> spawnProbabilities;
    std::vector<SpawnProbability> spawnOverrides;
    int unlocksAt = 0;
    int bossFor = 0;

    FIELDS(EnemyData, id, type, health, healthModifiers, healthOverrides, damage, isRanged, rangedProbability,
           hasShield, shieldProbability, currencyReward, currencyModifiers, xpReward, xpMultiplier, size, prefab, speed,
           heal, isGhost, spawnProbabilities, spawnOverrides, unlocksAt, bossFor)
};

}  // namespace ZazaVediv::Plonko
