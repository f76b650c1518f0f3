/*
 * Gives the juggernaut its damage to spend and marks the enemies it touches;
 * JuggernautDamageSystem clears the mark and does the hurting.
 */
#include "Game/Battle/Heroes/JuggernautCollisionController.h"

#include "Engine/Entities/EntityLink.h"
#include "Game/Battle/Heroes/HeroHits.h"
#include "Game/Core/GameEvents.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"

namespace ZazaVediv::Plonko {

void JuggernautCollisionController::OnEnable() {
    const Entity hero = Engine::EntityLink::Find(Object());
    if (hero.hasDamage()) hero.ReplaceJuggernautRemainingDamage(hero.damage().value);
}

void JuggernautCollisionController::TouchEnemy(Entity unit, Entity enemy) {
    // An enemy that is still marked is passed over, so several contacts before the system runs
    // cost damage once and sound once.
    if (IsGhost(enemy) || enemy.isJuggernautTouched() || unit.hasBringDownBalls()) return;
    enemy.IsJuggernautTouched(true);
    GameEvents::RaiseHitEnemyEvent();
    GameServices::GetAudioService().PlayEffect("juggernaut_hit");
}

}  // namespace ZazaVediv::Plonko
