#pragma once

#include "Game/Battle/Waves/SpawnWaveSystems.h"

// Earlier ways to bring in a whole wave at once. Each stands in for SimpleEnemySystem.
namespace ZazaVediv::Plonko {

// Any number of shields and bows.
struct EnemySystem : SimpleEnemySystem {
    explicit EnemySystem(Pools& pools) : SimpleEnemySystem(pools, {.isLimited = false}) {}
};

// Every enemy is as its kind is on the map, in the colour of its region, and those on the board are counted by kind.
struct EnemySagaSystem : SimpleEnemySystem {
    explicit EnemySagaSystem(Pools& pools);
    void Execute(Engine::Entities turns) override;
};

// Only waves that are written down, of enemies without shields and bows. Throws for a stage that has none.
class FixedStagesSpawnSystem : public SimpleEnemySystem {
  public:
    explicit FixedStagesSpawnSystem(Pools& pools);
    void Execute(Engine::Entities turns) override;

  private:
    void Arm(Entity, const StageData&, const EnemyData&) override {}
};

}  // namespace ZazaVediv::Plonko
