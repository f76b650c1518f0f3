/*
 * Fills the top row with the enemies of the current wave. Execute follows either the stage's
 * written list or a random draw; both ways test for room and then end in CreateEnemy, which builds
 * the entity, puts it on the grid and settles its look. A chest carrier skips Arm and so gets
 * neither shield nor bow. Triggers sent to the TutorialController on the way tell the lessons who
 * has appeared.
 */
#include "Game/Battle/Waves/SpawnWaveSystems.h"

#include <algorithm>
#include <numeric>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Content/EnemyVisualFactory.h"
#include "Game/Regions/RegionFactory.h"
#include "Game/Stage/EnemyFactory.h"
#include "Game/Stage/WaveKind.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {
namespace {

// The upper bound is exclusive, as the results serve as indices: a count of 6 gives 0 to 5.
int DrawBelow(size_t count) { return Engine::Random::Rules().Int(0, static_cast<int>(count)); }

void NoRoom() { Engine::Log::Error("No available slots for new enemy!"); }

}  // namespace

void SimpleEnemySystem::Execute(Engine::Entities) {
    const StageData& stage = StageUtils::Stage();
    // Waves count from 1, so the one equal to waveCount still comes: with 20 waves, index 21
    // brings nobody.
    if (stage.currentWaveIndex > stage.waveCount) return;
    const bool isFixed = stage.level <= Constants::NUMBER_OF_FIXED_STAGES || _rules.isAlwaysFixed;
    if (isFixed) SpawnEnemiesForFixedLevel(stage);
    else SpawnEnemies(stage);
}

void SimpleEnemySystem::SpawnEnemiesForFixedLevel(const StageData& stage) {
    // Without this, at() below would throw for a stage that has no list.
    if (stage.waves.empty()) return;
    const std::vector<int>& wave = stage.waves.at(stage.currentWaveIndex - 1);
    // No lane is -1, so outside the chest's wave, or when that wave is empty, nobody is made the
    // carrier.
    int chestLane = -1;
    if (stage.currentWaveIndex == stage.chestWave) {
        // Only occupied lanes take part: a wave of 0 1 0 0 2 0 gives lanes 1 and 4, and a draw of
        // 1 then picks lane 4.
        std::vector<int> lanes;
        for (int lane = 0; lane < static_cast<int>(wave.size()); ++lane) {
            if (wave[lane] != 0) lanes.push_back(lane);
        }
        if (!lanes.empty()) chestLane = lanes[DrawBelow(lanes.size())];
    }

    for (int lane = 0; lane < static_cast<int>(wave.size()); ++lane) {
        if (wave[lane] == 0) continue;
        const auto type = EnemyTypeOf(static_cast<WaveKind>(wave[lane]), _rules.strongest);
        const EnemyData data = EnemyFactory::CreateForStage(stage.level, type);
        // Tested anew for each lane, since an enemy placed earlier in this loop may be wide and
        // reach into this one.
        if (!GridUtils::CanPlace(pool, {lane, 0}, data.size)) {
            NoRoom();
            continue;
        }
        CreateEnemy(stage, data, {lane, 0}, lane == chestLane);
        Introduce(type);
    }
}

void SimpleEnemySystem::SpawnEnemies(const StageData& stage) {
    const auto type = SelectSpawningEnemyType(stage);
    if (!type) return;
    const int amount = GetSpawnAmount(stage, *type);
    // Counts placed enemies, not lanes, so a lane that turns out to be full does not shift the
    // carrier. A negative amount is raised to 0 before the draw.
    const int chestCarrier = DrawBelow(std::max(amount, 0));
    const EnemyData data = EnemyFactory::CreateForStage(stage.level, *type);

    std::vector<int> lanes(GridUtils::kBoard.width);
    std::iota(lanes.begin(), lanes.end(), 0);
    for (int placed = 0; placed < amount;) {
        if (lanes.empty()) {
            NoRoom();
            break;
        }
        // A lane leaves the list before it is tested, so none is drawn twice and the loop ends
        // even when the row is full. The place is copied first, because erase invalidates the
        // iterator.
        const auto drawn = lanes.begin() + DrawBelow(lanes.size());
        const Index place{*drawn, 0};
        lanes.erase(drawn);
        if (!GridUtils::CanPlace(pool, place, data.size)) continue;
        CreateEnemy(stage, data, place, placed == chestCarrier && stage.currentWaveIndex == stage.chestWave);
        ++placed;
    }
    Introduce(*type);
}

std::optional<std::string_view> SimpleEnemySystem::SelectSpawningEnemyType(const StageData& stage) const {
    WaveKind kind = KindOfWave(stage, stage.currentWaveIndex);
    if (kind == WaveKind::Empty) return std::nullopt;
    // With a strongSpawnChance of 30, about 70 in 100 strong waves turn into standard ones.
    if (kind == WaveKind::Strong && !Engine::Random::Rules().Percent(stage.strongSpawnChance)) {
        kind = WaveKind::Standard;
    }
    return EnemyTypeOf(kind, _rules.strongest);
}

int SimpleEnemySystem::GetSpawnAmount(const StageData& stage, std::string_view type) {
    const auto count = stage.enemyCounts.find(std::string(type));
    // A type without an entry comes three at a time.
    return count == stage.enemyCounts.end() ? 3 : count->second.GetRandom();
}

void SimpleEnemySystem::CreateEnemy(const StageData& stage, const EnemyData& data, Index place, bool isChestCarrier) {
    const EnemyVisualFactory& looks = EnemyVisualFactory::Instance();
    const int wave = stage.currentWaveIndex;
    // Speed is left to AddSpeedToEnemySystem. The node begins at -1, -1, outside the board, until
    // Place gives the enemy its position.
    const Entity enemy = pool.CreateEntity()
                             .AddEnemy(data)
                             .AddHealth(data.health, {})
                             .AddNode({-1, -1}, {})
                             .AddEnemyHealthBarColor(looks.GetEnemyHealthBarColor(data.type))
                             .AddPrefab(data.prefab)
                             .AddWave(wave)
                             .IsNewSpawnedEnemy(true);
    GridUtils::Place(pool, enemy, place, data.size);  // lessons point at it
    if (isChestCarrier) {
        enemy.CarriesChest(true).AddEnemyVisual("ChestEnemy", data.type);
        TutorialController::context.AddTrigger("chest_spawned");
    } else {
        // Arm has to come before the look is chosen, because the choice depends on isRanged, which
        // Arm sets.
        Arm(enemy, stage, data);
        const std::string& look =
            _rules.isByKind ? looks.GetEnemyVisual(data.type) : looks.GetEnemyVisual(wave, data.type, enemy.isRanged());
        enemy.AddEnemyVisual(RegionFactory::Instance().GetEnemyVisual(stage.level, look), data.type);
    }
}

void SimpleEnemySystem::Arm(Entity enemy, const StageData& stage, const EnemyData& data) {
    // Here the data alone decides, without chance or limit. The trigger is built from the type:
    // "ghost" sends ghost_enemy_spawned.
    if (_rules.isByKind) {
        enemy.IsShield(data.hasShield).IsRanged(data.isRanged);
        if (data.heal > 0) enemy.AddRegenerator(data.health, data.heal);
        if (data.isGhost) enemy.AddGhost(true);
        TutorialController::context.AddTrigger(data.type + "_enemy_spawned");
        return;
    }
    // Only so many of each at a time; those of this wave count already.
    const auto isAllowed = [&](const Engine::Matcher& flag, int startLevel, int most) {
        const auto living = AllOf(GameMatcher::Enemy, flag).NoneOf(GameMatcher::Dead);
        // With a limit of 2 and two living bearers, 2 < 2 fails and this enemy goes without. The
        // dead free their share.
        return stage.level >= startLevel && (!_rules.isLimited || pool.GetGroup(living).Count() < most);
    };
    Engine::Random& random = Engine::Random::Rules();
    // The chance is drawn last, so no random number is used up when level, limit or kind has
    // already said no. Shield and bow are decided apart, and one enemy may get both.
    if (isAllowed(GameMatcher::Shield, stage.shieldedEnemyStartLevel, stage.maxShieldedEnemy) && data.hasShield &&
        random.Percent(data.shieldProbability)) {
        enemy.IsShield(true);
        TutorialController::context.AddTrigger("shielded_enemy_spawned");
    }
    if (isAllowed(GameMatcher::Ranged, stage.rangedEnemyStartLevel, stage.maxRangedEnemy) && data.isRanged &&
        random.Percent(data.rangedProbability)) {
        enemy.IsRanged(true).IsRangedEnemy(true);
        TutorialController::context.AddTrigger("ranged_enemy_spawned");
    }
}

void SimpleEnemySystem::Introduce(std::string_view type) {
    // exchange sets the flag and returns its old value, so the trigger goes out once for each
    // system object. The type has to be tested first, or another enemy would use up the flag.
    if (type == "strong" && !std::exchange(_didSpawnStrongEnemy, true)) {
        TutorialController::context.AddTrigger("strong_enemy_spawned");
    }
    if (type == _rules.strongest && !std::exchange(_didSpawnBoss, true)) {
        TutorialController::context.AddTrigger("boss_spawned");
    }
}

}  // namespace ZazaVediv::Plonko
