/*
 * Brings in whole waves by letting SimpleEnemySystem spawn them and then finishing the newcomers.
 * Both Execute methods run the base first and then go through the enemies marked as new, so the
 * mark must still be set at that point. One variant counts enemies by kind, the other sets flags
 * and raises tutorial triggers.
 */
#include "Game/Battle/OlderSpawning/OlderWaves.h"

#include "Engine/Core/Error.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Enemies/LivingEnemies.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Regions/RegionFactory.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {
namespace {

constexpr std::string_view kRegionBoss = "boss_strong";

// Stages count how many of their own bosses come in a drawn wave, and none of a region's.
std::string_view StrongestOfSaga() {
    // This is read while the system is being constructed, so the stage must be known by then, and
    // a later change of stage does not alter the choice.
    return StageUtils::Stage().level <= Constants::NUMBER_OF_FIXED_STAGES ? kRegionBoss : "superstrong";
}

// Those of this wave, painted in the colour of their region.
Engine::EntityList PaintNewEnemies(Pool& pool) {
    const auto enemies = pool.GetGroup(GameMatcher::NewSpawnedEnemy).GetEntities();
    for (const Entity enemy : enemies) {
        enemy.AddColor(RegionFactory::Instance().GetEnemyColor(StageUtils::Stage().level));
    }
    return enemies;
}

}  // namespace

EnemySagaSystem::EnemySagaSystem(Pools& pools)
    : SimpleEnemySystem(pools, {.strongest = StrongestOfSaga(), .isLimited = false, .isByKind = true}) {}

void EnemySagaSystem::Execute(Engine::Entities turns) {
    SimpleEnemySystem::Execute(turns);
    for (const Entity enemy : PaintNewEnemies(pool)) {
        const EnemyData& data = enemy.enemy().data;
        // A chest carrier is armed but does not enter the count of its kind.
        if (enemy.carriesChest()) Arm(enemy, StageUtils::Stage(), data);  // here he has what his kind has, too
        else IncreaseEnemyCount(pool, data.type);
    }
}

FixedStagesSpawnSystem::FixedStagesSpawnSystem(Pools& pools)
    : SimpleEnemySystem(pools, {.strongest = kRegionBoss, .isAlwaysFixed = true, .isByKind = true}) {
    const StageData& stage = StageUtils::Stage();
    // Checked on construction, so a stage without waves fails before any turn is run.
    if (stage.waves.empty()) {
        throw Engine::InvalidOperation(Engine::Text::Format("no waves are written down for stage {0}", stage.level));
    }
}

void FixedStagesSpawnSystem::Execute(Engine::Entities turns) {
    SimpleEnemySystem::Execute(turns);
    for (const Entity enemy : PaintNewEnemies(pool)) {
        const std::string& type = enemy.enemy().data.type;
        // Of the kinds that come in here, "strong" is the one that needs flags; the others are
        // told apart by their type.
        if (type == "strong") enemy.IsSpecialEnemy(true).IsStrongEnemy(true);
        TutorialController::context.AddTrigger(type + "_enemy_spawned");
    }
}

}  // namespace ZazaVediv::Plonko
