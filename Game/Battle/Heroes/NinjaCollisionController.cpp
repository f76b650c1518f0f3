/*
 * Gives the ninja its hits and leaves its damage on enemies it touches, for NinjaDamageSystem to
 * deal and remove.
 */
#include "Game/Battle/Heroes/NinjaCollisionController.h"

#include "Engine/Entities/EntityLink.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/Heroes/HeroHits.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Core/GameEvents.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"

namespace ZazaVediv::Plonko {

// The system takes one off for each enemy with health that it hurts, and marks the ninja dead when
// it uses the last.
constexpr int kHits = 5;

void NinjaCollisionController::OnEnable() {
    const Entity hero = Engine::EntityLink::Find(Object());
    if (hero) hero.ReplaceNinjaHero(kHits);
}

void NinjaCollisionController::TouchEnemy(Entity unit, Entity enemy) {
    // Damage still waiting on the enemy is not added twice. The event and the sound below come
    // with every touch.
    if (!IsGhost(enemy) && !enemy.hasNinjaDamage() && !unit.hasBringDownBalls()) {
        enemy.AddNinjaDamage(unit.damage().value);
        Effects::ShowFor(1, "NinjaDamage", enemy.view().controller->Position(), Effects::SizeOn(enemy, 0.5f));
    }
    GameEvents::RaiseHitEnemyEvent();
    GameServices::GetAudioService().PlayEffect("ninja_hit");
}

}  // namespace ZazaVediv::Plonko
