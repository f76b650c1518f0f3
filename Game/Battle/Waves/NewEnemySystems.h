/*
 * Completes the entities flagged NewSpawnedEnemy with what their maker left out, then opens the
 * enemies' turn. The first three steps each pick the enemies still lacking a component, so those
 * that came with it are passed over. EndSpawnSystem has to run last, because it clears the flag by
 * which the others find their enemies.
 */
#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Turn.h"
#include "Game/Content/EnemyVisualFactory.h"

// What the enemies of a new wave still lack, whoever made them.
namespace ZazaVediv::Plonko {

struct AddHealthToEnemySystem : BattleStep {
    using BattleStep::BattleStep;

    // NoneOf keeps out enemies that came with health, such as those of SimpleEnemySystem, so none
    // gets it twice.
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
        // An enemy with a speed of -1 goes on matching here, but the test below passes it over
        // again each time; a speed of 0 is still added.
        const auto without = GameMatcher::NewSpawnedEnemy.NoneOf(GameMatcher::Speed);
        for (const Entity enemy : pool.GetGroup(without).GetEntities()) {
            if (enemy.enemy().data.speed >= 0) enemy.AddSpeed(enemy.enemy().data.speed);
        }
    }
};

struct AddEnemyVisualSystem : BattleStep {
    using BattleStep::BattleStep;

    // Removing the info ends the waiting, so a second run does not add the look again. It comes
    // last because key and type are read from it.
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
            // The ratio goes back to 100 together with the flag, so the lane carries nothing over
            // into the next wave.
            lane.IsSpawnLane(false).ReplaceSpecialEnemySpawnRatio(100);
        }
        for (const Entity enemy : pool.GetGroup(GameMatcher::NewSpawnedEnemy).GetEntities()) {
            enemy.IsNewSpawnedEnemy(false);
        }
        Turn::GoTo(pool, GameStatus::ENEMIES_ADVANCING);
    }
};

}  // namespace ZazaVediv::Plonko
