#pragma once

#include <optional>
#include <string_view>

#include "Game/Battle/BattleStep.h"
#include "Game/Stage/StageData.h"

namespace ZazaVediv::Plonko {

// Places the enemies of a wave on the top row. The first stages have theirs written down; later ones draw a kind, how
// many come, and their lanes. One enemy of one wave carries the stage's chest.
class SimpleEnemySystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override;

  private:
    void SpawnEnemiesForFixedLevel(const StageData& stage);
    void SpawnEnemies(const StageData& stage);
    // None in the wave before a boss.
    static std::optional<std::string_view> SelectSpawningEnemyType(const StageData& stage);
    static int GetSpawnAmount(const StageData& stage, std::string_view type);
    // The enemy has to have room there.
    void CreateEnemy(const StageData& stage, const EnemyData& data, Index place, bool isChestCarrier);
    // Whether this one gets a shield or a bow.
    void Arm(Entity enemy, const StageData& stage, const EnemyData& data);
    // Strong enemies and bosses are introduced to the player once.
    void Introduce(std::string_view type);

    bool _didSpawnStrongEnemy = false;
    bool _didSpawnBoss = false;
};

}  // namespace ZazaVediv::Plonko
