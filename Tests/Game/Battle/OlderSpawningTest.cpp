/*
 * Plays battles under the spawn designs other than Simple and checks their waves, special enemies
 * and whole stages. The chosen design is shared state, so a test sets it before it starts a
 * battle, and the fixture puts Simple back afterwards. Begin plays a real stage with a preset
 * army, while StartWaves gives exact waves. Advance then moves the enemies without anybody being
 * shot. The last test needs no battle and asks the simulator directly.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "Engine/Core/Random.h"
#include "Engine/Physics/Collider.h"
#include "Game/Battle/BattleOrder.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/OlderSpawning/EnemySimulator.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Views/ViewController.h"
#include "Tests/Support/HeadlessBattle.h"
#include "Tests/Support/PresetArmy.h"
#include "Tests/Support/SimulatedPlayer.h"

using namespace ZazaVediv::Plonko;
using enum GameStatus;

namespace {

class OlderSpawningTest : public testing::Test {
  protected:
    OlderSpawningTest() { spawnDesign = SpawnDesign::Lanes; }
    // Runs even when a test stops at a failed ASSERT, so later suites in the same process find the
    // design they expect.
    ~OlderSpawningTest() override { spawnDesign = SpawnDesign::Simple; }

    void Begin(int stage, uint64_t seed = 1) {
        GivePresetArmy(stage);
        battle.Start(seed);
        battle.Run(1);
    }
    // An attack that hits nobody, and then the enemies' move.
    void Advance() {
        battle.RunUntil(WAITING_INPUT);
        for (const GameStatus next : {PLAYER_START_ATTACK, PLAYER_ATTACKING, PLAYER_ATTACK_OVER}) {
            // The attack's three statuses follow each other without a pass in between, so no
            // volley gets time to fly.
            Turn::GoTo(battle.Game(), next);
        }
        battle.Run(1);
        battle.RunUntil(WAITING_INPUT);
    }
    std::vector<Entity> Enemies() {
        // The dead are left out, since they stay in the pool for another pass after they are
        // marked.
        const auto list = battle.Game().GetGroup(GameMatcher::Enemy.NoneOf(GameMatcher::Dead)).GetEntities();
        // A copy, because tests mark enemies dead while they go through the list, which changes
        // the group.
        return {list.begin(), list.end()};
    }

    HeadlessBattle battle;
};

}  // namespace

TEST_F(OlderSpawningTest, EachWaveComesAsTheStageWantsIt) {
    std::set<std::string> kinds;
    for (uint64_t seed = 1; seed <= 12; ++seed) {
        Begin(25, seed);
        const StageData& stage = StageUtils::Stage();
        EXPECT_EQ(battle.Game().GetGroup(GameMatcher::FastLane).Count(), 2);
        // Each round notes the kinds of the current wave, kills it and goes on to the next
        // spawning. After the last wave one enemy must be left, the boss on its four cells.
        while (stage.currentWaveIndex < stage.waveCount) {
            for (const Entity enemy : Enemies()) {
                kinds.insert(enemy.enemy().data.type);
                enemy.IsDead(true);
            }
            battle.RunUntil(ENEMIES_SPAWNING);
            battle.Run(1);
        }
        ASSERT_EQ(Enemies().size(), 1u);
        const Entity boss = Enemies()[0];
        EXPECT_TRUE(boss.isBossEnemy());
        EXPECT_EQ(boss.node().indices.size(), 4u);
        battle.Leave();
    }
    EXPECT_GT(kinds.size(), 3u);
}

TEST_F(OlderSpawningTest, FastOnesRunAndRunIntoNobody) {
    int runs = 0;
    for (uint64_t seed = 1; seed <= 4; ++seed) {
        Begin(25, seed);
        for (int move = 0; move < 8; ++move) {
            battle.RunUntil(WAITING_INPUT);
            std::vector<std::pair<Entity, int>> runners;
            for (const Entity enemy : Enemies()) {
                const int row = enemy.node().origin.y;
                // A runner takes two rows at once, so just those with room for the whole step are
                // noted: from row 6 it ends on row 8. The row is stored before the move, because
                // the entity changes with it.
                if (enemy.isFastEnemy() && row < 7) runners.emplace_back(enemy, row);
            }
            Advance();
            for (const auto& [enemy, row] : runners) EXPECT_EQ(enemy.node().origin.y, row + 2);
            for (const Entity enemy : Enemies()) {
                // If two enemies claimed the same cell, the grid could name one of them and the
                // check would fail for the other.
                for (const Index cell : enemy.node().indices) EXPECT_EQ(battle.Game().grid().nodes.At(cell), enemy);
            }
            runs += static_cast<int>(runners.size());
        }
        battle.Leave();
    }
    // Without enough runners the checks above would pass on empty lists.
    EXPECT_GT(runs, 10);
}

TEST_F(OlderSpawningTest, SpecialKindsMoveInTheirOwnWays) {
    spawnDesign = SpawnDesign::Older;
    std::vector<std::vector<int>> waves(20, std::vector<int>(6));
    waves[0] = {1, 1, 1, 1, 0, 0};
    // Six moves are made below, four in the loop and two after it, so this wave has just arrived
    // at the end. Its three enemies and the djinn make the four expected there.
    waves[6] = {1, 1, 1, 0, 0, 0};
    battle.StartWaves(std::move(waves));
    battle.RunUntil(WAITING_INPUT);
    const auto enemies = Enemies();
    const Entity walker = enemies[0], ghost = enemies[1], regenerator = enemies[2], djinn = enemies[3];
    const int full = regenerator.health().value;
    ghost.AddGhost(true).IsSpecialEnemy(true);
    // Starts at 1 and regains a quarter of its full health with each move, up to the full value.
    // With 40 that gives 11, 21, 31 and then 40 instead of 41.
    regenerator.AddRegenerator(full, 0.25f).IsSpecialEnemy(true).health().value = 1;
    djinn.IsDjinn(true).IsSpecialEnemy(true).AddLastPositionIndex(0);

    std::string phases;
    for (int move = 0; move < 4; ++move) {
        Advance();
        // One letter for each move, so the string shows the ghost switching every time, starting
        // with the inactive phase.
        phases += ghost.ghost().isActive ? 'g' : 's';
        EXPECT_EQ(regenerator.health().value, std::min(1 + (move + 1) * (full / 4), full));
        // From its second move on it stands beside the one who walks.
        EXPECT_EQ(djinn.node().origin.y, walker.node().origin.y);
    }
    EXPECT_EQ(phases, "sgsg");
    walker.IsDead(true);
    ghost.IsDead(true);
    regenerator.IsDead(true);
    const int row = djinn.node().origin.y;
    Advance();
    // With the others dead there is nobody to stand beside, and the djinn walks down one row like
    // anybody else.
    EXPECT_EQ(djinn.node().origin.y, row + 1);
    Advance();
    EXPECT_EQ(Enemies().size(), 4u);
    // Nobody takes over from the ghost that he cannot be hit.
    for (const Entity enemy : Enemies()) EXPECT_TRUE(enemy.view().controller->Collider().IsEnabled());
}

TEST_F(OlderSpawningTest, ALargeDjinnStrikesTheWall) {
    spawnDesign = SpawnDesign::Older;
    std::vector<std::vector<int>> waves(20, std::vector<int>(6));
    waves[0] = {3, 0, 0, 0, 0, 0};
    battle.StartWaves(std::move(waves));
    battle.RunUntil(WAITING_INPUT);
    Enemies().at(0).IsDjinn(true).IsSpecialEnemy(true).AddLastPositionIndex(0);
    // A reference to the wall's health, so the comparison after the ten moves reads the current
    // value and not the 1000 set here.
    int& wall = battle.Game().commanderEntity().health().value = 1000;
    for (int move = 0; move < 10; ++move) Advance();
    EXPECT_LT(wall, 1000);
}

TEST_F(OlderSpawningTest, WavesOfTheMapHaveItsKindsAndColours) {
    for (const SpawnDesign design : {SpawnDesign::Saga, SpawnDesign::Fixed}) {
        spawnDesign = design;
        const bool isSaga = design == SpawnDesign::Saga;
        // A 1 brings a standard enemy, a 2 a strong one and a 3 a boss, as the counts below
        // confirm for the Saga design; a 0 leaves the place empty.
        battle.StartWaves({{2, 1, 1, 0, 3, 0}, {}});
        battle.RunUntil(WAITING_INPUT);
        ASSERT_EQ(Enemies().size(), 4u);
        for (const Entity enemy : Enemies()) {
            const EnemyData& data = enemy.enemy().data;
            EXPECT_TRUE(enemy.hasColor());
            EXPECT_EQ(enemy.isShield(), isSaga && data.hasShield) << data.type;
            EXPECT_EQ(enemy.isStrongEnemy(), !isSaga && data.type == "strong");
        }
        using Counts = std::map<std::string, int>;
        // The Fixed design is expected to keep no counts, so a missing component is read as an
        // empty map.
        const Counts counts = battle.Game().hasEnemyCount() ? battle.Game().enemyCount().map : Counts();
        EXPECT_EQ(counts, isSaga ? (Counts{{"boss_strong", 1}, {"standard", 2}, {"strong", 1}}) : Counts());
        battle.Leave();
    }
}

TEST_F(OlderSpawningTest, EveryDesignPlaysWholeStages) {
    for (const SpawnDesign design : {SpawnDesign::Lanes, SpawnDesign::Older, SpawnDesign::Saga, SpawnDesign::Fixed}) {
        spawnDesign = design;
        for (const int stage : {3, 30}) {
            if (design == SpawnDesign::Fixed && stage > 10) continue;  // nobody wrote its waves
            Begin(stage);
            const SimulatedPlayer player("aim-lowest");
            Engine::Random random(1);
            // The limit turns a stage that never ends into a failure of the next check instead of
            // an endless loop.
            for (int acts = 0; battle.ends.empty() && acts < 100'000; ++acts) player.Act(battle, random);
            EXPECT_EQ(battle.ends.size(), 1u) << static_cast<int>(design) << " at stage " << stage;
            battle.Leave();
            // The loop above runs while ends is empty, so with an old entry the next stage would
            // not be played at all.
            battle.ends.clear();
        }
    }
}

TEST_F(OlderSpawningTest, TheSimulatorKeepsToTheOdds) {
    EnemySimulator simulator;
    simulator.currentStage = 5;
    simulator.loops = 0;
    // With no loops allowed the simulator has nothing to choose from and returns an empty name.
    EXPECT_EQ(simulator.Loop(), "");
    simulator.currentStage = 45;
    int standard = 0, others = 0;
    for (int i = 0; i < 50; ++i) {
        for (const auto& [type, count] : simulator.PlaceEnemies()) (type == "standard" ? standard : others) += count;
    }
    // Sums over fifty placements even out the chance in a single one. If 80 others came, at least
    // 41 standard ones are needed, and the others must average more than one per placement.
    EXPECT_GT(standard, others / 2);
    EXPECT_GT(others, 50);
}
