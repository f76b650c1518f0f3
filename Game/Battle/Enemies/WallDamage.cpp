/*
 * Hurts the commander through the wall and plays what the player sees and hears of it. DamageWall
 * serves both the enemies that arrive and the shots that land; the damage is only queued on the
 * commander, and HealthSystem deals it. The scenery is found by tag and moved by animator
 * triggers, while the burst of an impact is a pooled effect.
 */
#include "Game/Battle/Enemies/WallDamage.h"

#include "Engine/Localisation/Localisation.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/Animator.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Views/FloatingTextManager.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"

namespace ZazaVediv::Plonko {

// Tests have no scenery.
static Engine::SceneObject* Play(std::string_view tag, std::string_view clip) {
    Engine::SceneObject* object = Engine::Scene::FindByTag(tag);
    if (object) object->Get<Engine::Animator>()->SetTrigger(clip);
    return object;
}

void DamageWall(Pool& pool, std::string_view enemyType, int damage, float x) {
    const Entity commander = pool.commanderEntity();
    // Late shots can still land after the stage is over; they must neither hurt anybody nor show a
    // number.
    if (!commander || Turn::IsStageOver(pool)) return;
    commander.health().ApplyDamage(damage);
    // The full damage is recorded, even when the commander has less health left; HealthSystem
    // counts what was really lost.
    StageUtils::GiveDamageWithEnemies(enemyType, damage);
    FloatingTextManager::CreateFloatingText({.text = "-" + Engine::Localisation::Number(damage),
                                             .popupPosition = {x, -9},
                                             .timeOnScreen = 0.75f,
                                             .translation = 160,
                                             .scaleFactor = 1.5f,
                                             .rectTransformSize = {350, 200},
                                             .fontColor = {1, 0, 0, 1},
                                             .fontSize = 100});
    ShakeField();
    Play("Controls", "hurt");
}

void ShakeField() { Play("Field", "tremble"); }

void LetWallFall(float commanderX) {
    Play("Controls", "fall");
    Engine::SceneObject* ruin = Play("Ruin", "fall");
    // Only x follows the commander; height and depth stay as the scene has them.
    if (ruin) ruin->SetPosition({commanderX, ruin->Position().y, ruin->Position().z});
}

void MendWall() { Play("Ruin", "whole"); }

void EnemyHitWallAnimation(std::string_view enemyType, Engine::Vec3 enemyPosition) {
    GameServices::GetAudioService().PlayEffect("walldamage");
    // A superstrong enemy bursts at 1.5, a strong one at 1.2, and other types at their plain size.
    const float scale = enemyType == "superstrong" ? 1.5f : enemyType == "strong" ? 1.2f : 1.0f;
    Effects::Play("enemy_hit_wall_particle", {enemyPosition.x, enemyPosition.y - 0.7f, Constants::EFFECT_Z}, scale);
}

}  // namespace ZazaVediv::Plonko
