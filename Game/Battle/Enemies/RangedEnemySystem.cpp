/*
 * Lets ranged enemies fire at the wall and settles each shot when it lands. The damage is
 * announced when the shot is fired and withdrawn when it lands, and in between EnemyWarningSystem
 * weighs the sum against the commander's health. The flight runs on its own, so the landing relies
 * only on what it has captured.
 */
#include "Game/Battle/Enemies/RangedEnemySystem.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/Enemies/WallDamage.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/ObjectPool.h"

namespace ZazaVediv::Plonko {

constexpr float kWallY = -9.2f;

void RangedEnemySystem::Execute(Engine::Entities) {
    const auto shooters = GameMatcher::RangedEnemy.NoneOf(GameMatcher::Dead);
    for (const Entity enemy : pool.GetGroup(shooters).GetEntities()) {
        // They hold their fire on the two uppermost rows.
        if (enemy.node().origin.y > 1) RangeAttack(enemy);
    }
}

void RangedEnemySystem::RangeAttack(Entity enemy) {
    ViewController& view = *enemy.view().controller;
    view.Animate("attack");
    // Shown at size 0, as the tween below lets it grow out of the shooter.
    Engine::SceneObject& shot = Engine::Need(Effects::Show("Fire", view.Position(), 0), "the shot");
    GameServices::GetAudioService().PlayEffect("enemyfire");
    const int damage = enemy.enemy().data.damage;
    StageUtils::AddRangedEnemyDamageToHappen(damage);

    Engine::Tween::Scale(shot, {1, 1, 1}, 0.6f).Delay(0.3f);
    const float x = GridUtils::GetWorldGridPosition(enemy.node().indices).x;
    // The shot lands 1.6 seconds from now, 0.6 of waiting and 1 of flight, and the shooter may be
    // dead by then; so damage and place are captured as values.
    const auto land = [&pool = pool, battle = pool.gameStatusEntity(), damage, x, shot = Engine::Ref(shot)] {
        // If the battle's status entity is gone, the sum is left alone and nothing is hit, but the
        // shot still goes back to the pool.
        if (battle) StageUtils::AddRangedEnemyDamageToHappen(-damage);
        if (battle && pool.isCommander()) {
            DamageWall(pool, "projectile", damage, x);
            GameServices::GetAudioService().PlayEffect("walldamage");
            Effects::Play("enemy_hit_wall_particle", shot->Position() + Engine::Vec3(0, 1.2f));
        }
        ObjectPool::GetInstance().ReturnObject(shot.Get());
    };
    const Engine::Vec3 from = shot.LocalPosition();
    Engine::Tween::MoveLocal(shot, {from.x, kWallY, from.z}, 1).Delay(0.6f).Ease(Engine::Ease::InQuad).OnComplete(land);
}

}  // namespace ZazaVediv::Plonko
