/*
 * Measures two things: creating the world of stage 1000, and one pass of entity systems over a
 * full board. For the pass, 21 Wound systems react to the game status and damage the monsters,
 * then 8 Heal systems clear the pending damages. Both find their monsters through groups of the
 * same pool, which the benchmark fills before its loop.
 */
#include <benchmark/benchmark.h>

#include "Engine/Entities/Systems.h"
#include "Game/Entities/Pools.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Stage/WorldFactory.h"

using namespace ZazaVediv::Plonko;

static void WorldOfStage1000(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(WorldFactory::CreateNew(1000));
}
BENCHMARK(WorldOfStage1000)->Unit(benchmark::kMicrosecond);

// The entities of a full board: 60 monsters of which every volley wounds each, as 40 balls fly.
static void BattlePass(benchmark::State& state) {
    struct Wound : Engine::System {
        explicit Wound(Pool& pool) : pool(pool) {}
        void Execute(Engine::Entities) override {
            if (pool.gameStatus().value != GameStatus::PLAYER_ATTACKING) return;
            for (const Entity enemy : enemies.GetEntities()) {
                if (!enemy.isShield()) enemy.health().ApplyDamage(1);
            }
        }
        Pool& pool;
        // Initialized from the member pool, which therefore has to be declared before it.
        Engine::Group& enemies = pool.GetGroup(GameMatcher::Enemy.NoneOf(GameMatcher::Dead));
    };
    struct Heal : Engine::System {
        explicit Heal(Pool& pool) : wounded(pool.GetGroup(AllOf(GameMatcher::Enemy, GameMatcher::Health))) {}
        void Execute(Engine::Entities) override {
            // Leaves the list empty for the next pass; otherwise damages could pile up from one
            // iteration to the next.
            for (const Entity enemy : wounded.GetEntities()) enemy.health().pendingDamages.clear();
        }
        Engine::Group& wounded;
    };

    Pools& pools = Pools::sharedInstance();
    pools.SetAllPools();
    Pool& pool = *pools.game;
    Engine::Systems systems("Systems");
    for (int i = 0; i < 21; ++i) {
        systems.Add(std::make_unique<Wound>(pool), pool, GameMatcher::GameStatus.OnAdded());
    }
    for (int i = 0; i < 8; ++i) systems.Add(std::make_unique<Heal>(pool));
    // Every tenth monster is a shield, so each Wound damages 54 of the 60.
    for (int i = 0; i < 60; ++i) pool.CreateEntity().AddEnemy({}).AddHealth(100, {}).IsShield(i % 10 == 0);
    for (int i = 0; i < 40; ++i) pool.CreateEntity().AddUnit({}).AddDamage(10);
    for (auto _ : state) {
        // Set anew in each round, since the Wound systems wait for a GameStatus to be added.
        pool.ReplaceGameStatus(GameStatus::PLAYER_ATTACKING);
        systems.Execute();
    }
}
BENCHMARK(BattlePass)->Unit(benchmark::kMicrosecond);
