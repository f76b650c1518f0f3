#pragma once

#include "Game/Battle/Waves/SpawnWaveSystems.h"

// Earlier ways to bring in a whole wave at once. Each stands in for SimpleEnemySystem.
namespace ZazaVediv::Plonko {

// Any number of shields and bows.
struct EnemySystem : SimpleEnemySystem {
    explicit EnemySystem(Pools& pools) : SimpleEnemySystem(pools, {.isLimited = false}) {}
};

// Every enemy is as its kind is on the map.
struct EnemySagaSystem : SimpleEnemySystem {
    explicit EnemySagaSystem(Pools& pools)
        : SimpleEnemySystem(pools, {.strongest = "boss_strong", .isLimited = false, .isByKind = true}) {}
};

// Only waves that are written down.
struct FixedStagesSpawnSystem : SimpleEnemySystem {
    explicit FixedStagesSpawnSystem(Pools& pools)
        : SimpleEnemySystem(pools, {.strongest = "boss_strong", .isAlwaysFixed = true}) {}
};

}  // namespace ZazaVediv::Plonko
