/*
 * Turns queued damage into lost health, statistics, animations and rewards. A pass first clears
 * away the entities marked Dead earlier, here or by HitWallSystem, then works through each queue
 * in the order of the hits. Enemies killed by damage go through KillEnemy, which pays gold and
 * experience and may drop the chest; those that reach the wall are paid for in HitWallSystem and
 * come here just to be removed.
 */
#include "Game/Battle/Damage/HealthSystem.h"

#include <algorithm>

#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/Enemies/LivingEnemies.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Views/EnemyViewController.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/ObjectPool.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsValues.h"

namespace ZazaVediv::Plonko {

// All gold of the stage lies in its chest: once that has got away, none flies from whoever dies.
static bool HasGold() { return !StageUtils::IsKeyDropped() || StageUtils::IsChestDropped(); }

static void BurstEnemy(Engine::Vec3 place, float scale) {
    Effects::Burst(HasGold() ? "destroy_enemy_particle" : "destroy_unit_particle", place, scale);
}

void HealthSystem::Execute(Engine::Entities) {
    RemoveDead();
    for (const Entity entity : pool.GetGroup(GameMatcher::Health).GetEntities()) ApplyDamages(entity);
}

// The view goes back to the pool, the cells on the grid are freed, and the entity is destroyed
// last, because both earlier steps still read its components.
void HealthSystem::RemoveDead() {
    for (const Entity entity : pool.GetGroup(GameMatcher::Dead).GetEntities()) {
        // Whatever hangs on the view still finds its entity while the view goes.
        if (entity.hasView()) {
            ViewController& view = *entity.view().controller;
            view.Reset();
            ObjectPool::GetInstance().ReturnObject(&view.Object());
        }
        if (entity.hasNode()) GridUtils::Remove(pool, entity);
        pool.DestroyEntity(entity);
    }
}

void HealthSystem::ApplyDamages(Entity entity) {
    HealthComponent& health = entity.health();
    if (health.pendingDamages.empty()) return;
    for (const Damage& damage : health.pendingDamages) {
        // Health stops at 0, so the statistics count what was really lost: with 5 left, a hit of 8
        // gives old 5, value 0 and dealt 5.
        const int old = std::exchange(health.value, std::max(0, health.value - damage.value));
        const int dealt = old - health.value;
        if (entity.isCommander()) HurtCommander(dealt, health.value);
        else HurtEnemy(entity, dealt);
        // Rewards are paid once, at the hit that empties the health of somebody not yet marked.
        // The commander has no enemy component and is just marked; the hits left in the queue are
        // dropped.
        if (health.value > 0 || entity.isDead()) continue;
        if (entity.hasEnemy()) KillEnemy(entity);
        entity.IsDead(true);
        break;
    }
    health.pendingDamages.clear();
}

void HealthSystem::HurtCommander(int dealt, int left) {
    StageUtils::AddDamageTaken(dealt);
    StageUtils::SetCommanderHealth(left);
    PlayerUtils::UpdateHealthContext(left);
}

void HealthSystem::HurtEnemy(Entity enemy, int dealt) {
    StageUtils::IncreaseHitCount();
    StageUtils::AddDamageDealt(dealt);
    EnemyViewController& view = EnemyViewController::Of(enemy);
    view.PlayDamageAnimation(dealt);
    view.Animate("gethit");
    pool.lastHit().time = Constants::LAST_HIT_TIME;
}

void HealthSystem::KillEnemy(Entity enemy) {
    const EnemyData& data = enemy.enemy().data;
    const bool isBoss = data.type == "superstrong";
    StageUtils::IncreaseEnemyKilled();
    // The carrier was never counted among the enemies of its type, so its death must not lower
    // that count.
    if (!enemy.carriesChest()) {
        DecreaseEnemyCount(pool, data.type);
        GameServices::GetAudioService().PlayEffect(isBoss ? "bosskill" : "enemydestroyed");
    }
    GainExperience(data.xpReward);
    StageUtils::AddGoldEarned(data.currencyReward);
    StageUtils::AddXpEarned(data.xpReward);
    BurstEnemy(enemy.view().controller->Position(), isBoss ? 6 : 3);
    if (isBoss) LetBossFall(EnemyViewController::Of(enemy));
    // What still flies when the wall has fallen catches nothing any more.
    if (enemy.carriesChest() && !Turn::IsStageOver(pool)) pool.CreateEntity().AddChestDropped("PN_Chest_InGame");
}

// He dies slower than others, and bursts once more.
void HealthSystem::LetBossFall(EnemyViewController& boss) {
    constexpr float kSeconds = 1.1f;
    boss.Fall(HasGold());
    boss.LeaveLook(kSeconds);
    // The place is copied now, as the view goes back to the pool on the next pass, long before
    // these 1.1 seconds are over.
    Turn::After(pool, kSeconds, [place = boss.Position()] { BurstEnemy(place, 6); });
}

void HealthSystem::GainExperience(int experience) {
    PlayerUtils::GainExperience(experience, false);
    if (!PlayerUtils::AdvanceLevel()) return;
    GameServices::GetDB().SetBool("hasleveledup", true, true);
    AnalyticsUtils::SendLevelUpEvent(PlayerUtils::GetCommanderLevel());
}

}  // namespace ZazaVediv::Plonko
