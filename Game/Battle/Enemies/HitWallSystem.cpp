/*
 * Lets the views catch up with the grid after FallSystem has moved the enemies there. Execute
 * starts a slide for each enemy, Begin moves the view and sets a timer of the same length, and End
 * settles the hit on the wall and moves the turn on. Whoever hits the wall is marked Dead here
 * without passing through KillEnemy, so its rewards and the count of its type are dealt with here
 * too.
 */
#include "Game/Battle/Enemies/HitWallSystem.h"

#include "Engine/Scene/Tween.h"
#include "Game/Battle/Enemies/LivingEnemies.h"
#include "Game/Battle/Enemies/WallDamage.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Views/EnemyViewController.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Tutorials/TutorialController.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

// The slide and the timer for End share this length, so that the blow falls when the enemy
// arrives.
constexpr float kSlideSeconds = 0.2f;

void HitWallSystem::Execute(Engine::Entities) {
    const Size board = pool.grid().size;
    bool isEmpty = true;
    for (int row = board.height - 1; row >= 0; --row) {
        for (int lane = 0; lane < board.width; ++lane) {
            const Entity enemy = pool.grid().nodes.At(lane, row);
            // The grid names a large enemy once for each of its cells; only its origin starts a
            // slide.
            if (!enemy.hasNode() || !enemy.hasEnemy() || enemy.node().origin != Index{lane, row}) continue;
            if (enemy.isDjinn() && row >= 2 && !enemy.isHitWall()) continue;  // it jumps
            isEmpty = false;
            Begin(
                {enemy, GridUtils::GetWorldGridPosition(enemy.node().indices), GridUtils::GetBottomIndexY(enemy) == 1});
        }
    }
    // With no slide begun, no End will come to move the turn on, so it has to be done here.
    if (isEmpty) Turn::GoTo(pool, GameStatus::ENEMIES_ATTACKING);
}

void HitWallSystem::Begin(const Slide& slide) {
    if (slide.enemy.isHitWall()) {
        if (!slide.enemy.carriesChest()) slide.enemy.view().controller->Animate("strike");
        UiUtils::CloseAttackContainerStatus();
    }
    Engine::Tween::MoveLocal(slide.enemy.view().controller->Object(), slide.place, kSlideSeconds);
    // The turn goes on even if the enemy dies on its way.
    Turn::After(pool, kSlideSeconds, [&pool = pool, slide] { End(pool, slide); });
}

// Static and given the pool, so the delayed call doesn't hold on to the system.
void HitWallSystem::End(Pool& pool, const Slide& slide) {
    // A late shot may have killed it in this very frame.
    if (slide.enemy.isHitWall() && slide.enemy.health().value > 0) HitWall(pool, slide);
    if (slide.entered && slide.enemy.carriesChest()) GameServices::GetAudioService().PlayEffect("chestappear");
    if (StageUtils::GetLastWavePlayed() == 3) TutorialController::context.AddTrigger("enemy_spawn_tutorial");
    Turn::GoTo(pool, GameStatus::ENEMIES_MOVE_COMPLETE);
}

void HitWallSystem::HitWall(Pool& pool, const Slide& slide) {
    const Entity enemy = slide.enemy;
    const EnemyData& data = enemy.enemy().data;
    // An enemy of 2 by 2 cells with damage 5 gives times = 4: the wall takes 20, and experience
    // and gold are added four times.
    const int times = static_cast<int>(enemy.node().indices.size());
    if (enemy.carriesChest()) {
        StageUtils::GiveKey();
        UiUtils::UpdateChestStatus(false);
        const Entity commander = pool.commanderEntity();
        // Nothing is explained about the lost chest when the commander has no health left.
        if (commander && commander.health().value > 0) pool.CreateEntity().AddTutorial("chest_not_collected");
    } else {
        DamageWall(pool, data.type, times * data.damage, slide.place.x);
        EnemyViewController::Of(enemy).LeaveLook(0.4f);
        DecreaseEnemyCount(pool, data.type);
    }
    for (int i = 0; i < times; ++i) {
        StageUtils::AddXpEarned(data.xpReward);
        StageUtils::AddGoldEarned(data.currencyReward);
    }
    EnemyHitWallAnimation(data.type, enemy.view().controller->Position());
    if (const Entity commander = pool.commanderEntity()) commander.ReplaceHitWave(enemy.wave().value);
    // HealthSystem removes it at the start of its next pass, so the view can still be read above.
    enemy.IsDead(true);
}

}  // namespace ZazaVediv::Plonko
