/*
 * Puts enemies into the top row of the lanes flagged for a wave, then changes some of the
 * newcomers in place into a chest carrier or a special kind. The steps hand their work on through
 * flags and components on the lane and enemy entities. Their order counts: the standard enemies
 * must stand before the chest step looks for them, and the chest step must come before the special
 * one, which passes over chest carriers. The odds are stored as entities by Initialize, and each
 * special draw weighs them against the tickets left in its lane.
 */
#include "Game/Battle/OlderSpawning/LaneEnemies.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Content/EnemyVisualFactory.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Regions/RegionFactory.h"
#include "Game/Stage/EnemyFactory.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {
namespace {

// What a kind is beside its numbers. Bosses only have the first part.
struct SpecialKind {
    std::string_view type;
    void (*equip)(Entity, const EnemyData&);
    const Engine::Matcher* fellows;  // those of the kind, who are never too many at a time
};

// The last position has to exist from the start, because the djinn systems read it; row 0 is where
// the enemy was placed.
void EquipDjinn(Entity enemy, const EnemyData&) { enemy.IsDjinn(true).IsDjinnEnemy(true).ReplaceLastPositionIndex(0); }
void EquipGhost(Entity enemy, const EnemyData&) { enemy.ReplaceGhost(true); }
void EquipRegenerator(Entity enemy, const EnemyData& data) { enemy.ReplaceRegenerator(data.health, data.heal); }

// A fast lane belongs to the fast ones as long as they come first.
const SpecialKind kSpecialKinds[] = {
    {"fast", [](Entity enemy, const EnemyData&) { enemy.IsFastEnemy(true); }, &GameMatcher::FastEnemy},
    {"djinn", EquipDjinn, &GameMatcher::DjinnEnemy},
    {"ghost", [](Entity enemy, const EnemyData& data) { EquipGhost(enemy.IsGhostEnemy(true), data); },
     &GameMatcher::GhostEnemy},
    {"ranged", [](Entity enemy, const EnemyData&) { enemy.IsRangedEnemy(true).IsRanged(true); },
     &GameMatcher::RangedEnemy},
    {"regenerator", [](Entity enemy, const EnemyData& data) { EquipRegenerator(enemy.IsRegeneratorEnemy(true), data); },
     &GameMatcher::RegeneratorEnemy},
    {"shielded", [](Entity enemy, const EnemyData&) { enemy.IsShieldedEnemy(true).IsShield(true); },
     &GameMatcher::ShieldedEnemy},
    {"strong", [](Entity enemy, const EnemyData&) { enemy.IsStrongEnemy(true); }, &GameMatcher::StrongEnemy},
};

// The matchers may be null because bosses do not go through Draw, which would dereference them.
// EquipDjinn sets IsDjinnEnemy for a boss too, so a living djinn boss counts towards the limit of
// djinns.
const SpecialKind kBossKinds[] = {
    {"boss_djinn", EquipDjinn, nullptr},
    {"boss_ghost", EquipGhost, nullptr},
    {"boss_ranged", [](Entity boss, const EnemyData&) { boss.IsRanged(true); }, nullptr},
    {"boss_regenerator", EquipRegenerator, nullptr},
    {"boss_shielded", [](Entity boss, const EnemyData&) { boss.IsShield(true); }, nullptr},
};

// Without a look when there is no room.
Entity CreateEnemy(Pool& pool, const StageData& stage, const EnemyData& data, Index place) {
    if (!GridUtils::CanPlace(pool, place, data.size)) return {};
    // The node starts off the board without cells, and Place follows once the entity is complete.
    // NewEnemyOf later finds the enemy by its spawn mark.
    const Entity enemy = pool.CreateEntity()
                             .AddEnemy(data)
                             .AddNode({-1, -1}, {})
                             .AddColor(RegionFactory::Instance().GetEnemyColor(stage.level))
                             .AddWave(stage.currentWaveIndex)
                             .AddEnemyVisualInfo(EnemyVisualFactory::Instance().GetEnemyVisual(data.type), data.type)
                             .IsNewSpawnedEnemy(true);
    GridUtils::Place(pool, enemy, place, data.size);
    return enemy;
}

// The new enemy at the top of a lane, if one came.
Entity NewEnemyOf(Pool& pool, Entity lane) {
    const Entity enemy = pool.grid().nodes.At(lane.lane().index, 0);
    // The cell may hold an enemy without the mark, for instance one that left no room for a new
    // one; it must not be changed.
    return enemy && enemy.isNewSpawnedEnemy() ? enemy : Entity();
}

// A fast boss keeps to the fast lanes, where he catches up with nobody. Only a djinn may stand there, and that jumps
// away with the next move.
void MoveToFastLanes(Pool& pool, Entity boss) {
    // The width stands for "no fast lane found", as the highest lane index is one below it.
    int first = GridUtils::kBoard.width;
    for (const Entity lane : pool.GetGroup(GameMatcher::FastLane).GetEntities())
        first = std::min(first, lane.lane().index);
    if (first == GridUtils::kBoard.width) return;
    // The boss leaves its old cells first, since the two places can overlap: moved from lane 2 to
    // lane 1, a boss two lanes wide covers lane 2 both times.
    GridUtils::Remove(pool, boss);
    GridUtils::ForcePlace(pool, boss, {first, 0}, boss.enemy().data.size);
}

SpawnProbability ProbabilityOf(Pool& pool, std::string_view type) {
    for (const Entity each : pool.GetGroup(GameMatcher::EnemySpawnProbability).GetEntities()) {
        if (each.enemySpawnProbability().probability.type == type) return each.enemySpawnProbability().probability;
    }
    // Initialize stores no kind whose ratio is 0 or less, so such a kind ends up here with an
    // empty record.
    return {};
}

// Changes the enemy in place, so it keeps its cells, its wave and its colour.
void Become(Entity enemy, Entity lane, const SpecialKind& kind) {
    const EnemyData data = EnemyFactory::CreateForStage(StageUtils::Stage().level, kind.type);
    enemy.ReplaceEnemy(data)
        .ReplaceEnemyVisualInfo(EnemyVisualFactory::Instance().GetEnemyVisual(data.type), data.type)
        .IsSpecialEnemy(true);
    kind.equip(enemy, data);
    // With no tickets left, Draw turns away the remaining kinds, and the lane gets no second
    // special enemy.
    lane.ReplaceSpecialEnemySpawnRatio(0);
    // A djinn raises its own trigger in DjinnTeleportSystem, when it lands in the row before the
    // wall.
    if (kind.type != "djinn") TutorialController::context.AddTrigger(data.type + "_enemy_spawned");
}

void Draw(Pool& pool, Entity lane, const SpecialKind& kind) {
    const int tickets = lane.specialEnemySpawnRatio().ratio;
    const Entity enemy = NewEnemyOf(pool, lane);
    if (tickets <= 0 || !enemy || enemy.isSpecialEnemy() || enemy.carriesChest()) return;
    if (kind.type == "fast") {
        // In a fast lane neither the odds nor the limit of living fast enemies is asked.
        if (lane.isFastLane()) return Become(enemy, lane, kind);
        if (!GridUtils::IsLaneClear(lane.lane().index)) return;
    }
    const SpawnProbability odds = ProbabilityOf(pool, kind.type);
    const float share = odds.ratio * 100;
    // The upper bound is not drawn itself. With a ratio of 0.125 the share is 12.5, so of 100
    // tickets the numbers 0 to 12 win. A share of 0 can't win, as the lowest number is 0.
    const bool isDrawn = share > static_cast<float>(Engine::Random::Rules().Int(0, tickets));
    const bool isFull = pool.GetGroup(kind.fellows->NoneOf(GameMatcher::Dead)).Count() >= odds.maxConcurrentAmount;
    // A kind that is full gives up its share as if it had lost. The share is cut to a whole
    // number: 12.5 of 100 leaves 88 tickets, among which the next kind draws.
    if (isDrawn && !isFull) Become(enemy, lane, kind);
    else lane.ReplaceSpecialEnemySpawnRatio(tickets - static_cast<int>(share));
}

}  // namespace

void CalculateEnemySpawnProbabilitiesSystem::Initialize() {
    const int stage = PlayerUtils::GetCurrentStage();
    const int region = RegionFactory::Instance().GetRegionForStage(stage);
    for (const SpawnProbability& odds : EnemyFactory::CalculateSpawnProbabilities(stage, region)) {
        if (odds.ratio > 0) pool.CreateEntity().AddEnemySpawnProbability(odds);
    }
}

void CreateStandardEnemiesSystem::Execute(Engine::Entities) {
    const StageData& stage = StageUtils::Stage();
    const EnemyData data = EnemyFactory::CreateForStage(stage.level, "standard");
    // Boss lanes are left out, so they must be flagged before this runs.
    for (const Entity lane : pool.GetGroup(GameMatcher::SpawnLane.NoneOf(GameMatcher::BossLane)).GetEntities()) {
        CreateEnemy(pool, stage, data, {lane.lane().index, 0});
    }
}

void CreateStandardBossSystem::Execute(Engine::Entities) {
    const StageData& stage = StageUtils::Stage();
    for (const Entity lane : pool.GetGroup(GameMatcher::BossLane).GetEntities()) {
        const std::string& type = RegionFactory::Instance().GetBossForStage(stage.level);
        const EnemyData data = EnemyFactory::CreateForStage(stage.level, type);
        const Entity boss = CreateEnemy(pool, stage, data, {lane.lane().index, 0});
        // Without room the lane keeps both flags, and that is what lets a later run try again.
        if (!boss) continue;
        lane.IsBossLane(false).IsSpawnLane(false);
        boss.IsBossEnemy(true);
        // A type that is missing from the table, such as "boss_fast", gets no equipment here.
        for (const SpecialKind& kind : kBossKinds) {
            if (kind.type == type) kind.equip(boss, data);
        }
        if (type == "boss_fast") MoveToFastLanes(pool, boss);
    }
}

void CreateChestSystem::Execute(Engine::Entities) {
    const auto lanes = AllOf(GameMatcher::SpawnLane, GameMatcher::ChestLane).NoneOf(GameMatcher::BossLane);
    for (const Entity lane : pool.GetGroup(lanes).GetEntities()) {
        const Entity enemy = NewEnemyOf(pool, lane);
        // The lane keeps its chest flag when no new enemy stands in it, so the chest is not lost.
        if (!enemy) continue;
        enemy.ReplaceEnemy(EnemyFactory::CreateForStage(StageUtils::Stage().level, "strong"))
            .ReplaceEnemyVisualInfo("ChestEnemy", "strong")
            .CarriesChest(true);
        lane.IsChestLane(false);
        TutorialController::context.AddTrigger("chest_spawned");
    }
}

void CreateSpecialEnemiesSystem::Execute(Engine::Entities) {
    // Each kind goes through all lanes before the next one is tried. Draw counts the living anew
    // each time, so once a kind reaches its limit in the first lanes, the others are left to later
    // kinds.
    for (const SpecialKind& kind : kSpecialKinds) {
        for (const Entity lane : pool.GetGroup(GameMatcher::SpawnLane.NoneOf(GameMatcher::BossLane)).GetEntities()) {
            Draw(pool, lane, kind);
        }
    }
}

}  // namespace ZazaVediv::Plonko
