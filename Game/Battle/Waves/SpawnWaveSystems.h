#pragma once

#include <optional>
#include <string_view>

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Turn.h"
#include "Game/Content/EnemyVisualFactory.h"
#include "Game/Stage/StageData.h"

// How a wave comes onto the board, step by step.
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
    // In what the older ways to spawn a wave differ; see Game/Battle/OlderSpawning.
    struct Rules {
        std::string_view strongest = "superstrong";
        bool isLimited = true;       // only so many shields and bows at a time
        bool isAlwaysFixed = false;  // later stages have no waves either unless they are written down
        bool isByKind = false;       // shields, bows, healing and looks are those of the kind, not drawn
    };
    SimpleEnemySystem(Pools& pools, const Rules& rules) : BattleStep(pools), _rules(rules) {}
    // Whether this one gets a shield or a bow.
    virtual void Arm(Entity enemy, const StageData& stage, const EnemyData& data);

  private:
    void SpawnEnemiesForFixedLevel(const StageData& stage);
    void SpawnEnemies(const StageData& stage);
    // None in the wave before a boss.
    std::optional<std::string_view> SelectSpawningEnemyType(const StageData& stage) const;
    // The enemy has to have room there.
    void CreateEnemy(const StageData& stage, const EnemyData& data, Index place, bool isChestCarrier);
    // Strong enemies and bosses are introduced to the player once.
    void Introduce(std::string_view type);

    const Rules _rules;
    bool _didSpawnStrongEnemy = false;
    bool _didSpawnBoss = false;
};

// What the new enemies still lack, whoever made them

struct AddHealthToEnemySystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        const auto without = GameMatcher::NewSpawnedEnemy.NoneOf(GameMatcher::Health);
        for (const Entity enemy : pool.GetGroup(without).GetEntities()) {
            enemy.AddHealth(enemy.enemy().data.health, {});
        }
    }
};

// An enemy with a speed below zero gets none and stays where it is for ever.
struct AddSpeedToEnemySystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        const auto without = GameMatcher::NewSpawnedEnemy.NoneOf(GameMatcher::Speed);
        for (const Entity enemy : pool.GetGroup(without).GetEntities()) {
            if (enemy.enemy().data.speed >= 0) enemy.AddSpeed(enemy.enemy().data.speed);
        }
    }
};

struct AddEnemyVisualSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        const auto pending = AllOf(GameMatcher::NewSpawnedEnemy, GameMatcher::EnemyVisualInfo);
        for (const Entity enemy : pool.GetGroup(pending).GetEntities()) {
            const EnemyVisualInfoComponent& look = enemy.enemyVisualInfo();
            const EnemyData& data = enemy.enemy().data;
            enemy.AddEnemyVisual(look.key, look.type)
                .AddEnemyHealthBarColor(EnemyVisualFactory::Instance().GetEnemyHealthBarColor(data.type))
                .AddPrefab(data.prefab)
                .RemoveEnemyVisualInfo();
        }
    }
};

// The wave is complete: now the enemies move.
struct EndSpawnSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        for (const Entity lane : pool.GetGroup(GameMatcher::SpawnLane).GetEntities()) {
            lane.IsSpawnLane(false).ReplaceSpecialEnemySpawnRatio(100);
        }
        for (const Entity enemy : pool.GetGroup(GameMatcher::NewSpawnedEnemy).GetEntities()) {
            enemy.IsNewSpawnedEnemy(false);
        }
        Turn::GoTo(pool, GameStatus::ENEMIES_ADVANCING);
    }
};

}  // namespace ZazaVediv::Plonko
