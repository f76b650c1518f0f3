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
    explicit SimpleEnemySystem(Pools& pools) : SimpleEnemySystem(pools, Rules()) {}

    void Execute(Engine::Entities) override;

    // How many of a kind come in a wave.
    static int GetSpawnAmount(const StageData& stage, std::string_view type);

  protected:
    // In what the older ways to spawn a wave differ; see Game/Battle/Lanes.
    struct Rules {
        std::string_view strongest = "superstrong";
        bool isLimited = true;       // only so many shields and bows at a time
        bool isAlwaysFixed = false;  // later stages have no waves either unless they are written down
        bool isByKind = false;       // shields, bows, healing and looks are those of the kind, not drawn
    };
    SimpleEnemySystem(Pools& pools, const Rules& rules) : BattleStep(pools), _rules(rules) {}

  private:
    void SpawnEnemiesForFixedLevel(const StageData& stage);
    void SpawnEnemies(const StageData& stage);
    // None in the wave before a boss.
    std::optional<std::string_view> SelectSpawningEnemyType(const StageData& stage) const;
    // The enemy has to have room there.
    void CreateEnemy(const StageData& stage, const EnemyData& data, Index place, bool isChestCarrier);
    // Whether this one gets a shield or a bow.
    void Arm(Entity enemy, const StageData& stage, const EnemyData& data);
    // Strong enemies and bosses are introduced to the player once.
    void Introduce(std::string_view type);

    const Rules _rules;
    bool _didSpawnStrongEnemy = false;
    bool _didSpawnBoss = false;
};

}  // namespace ZazaVediv::Plonko
