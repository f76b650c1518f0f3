/*
 * Turns a hit into queued damage, the hit event and the hero's own ability, in this order, unless
 * a shield or a ghost stops all three.
 */
#include "Game/Battle/Heroes/HeroCollisionController.h"

#include "Game/Battle/Heroes/HeroHits.h"
#include "Game/Core/GameEvents.h"

namespace ZazaVediv::Plonko {

void HeroCollisionController::HitEnemy(const Hit& hit) {
    if (hit.isShielded || IsGhost(hit.enemy)) return;
    hit.enemy.health().ApplyDamage(hit.unit.damage().value);
    GameEvents::RaiseHitEnemyEvent();
    UseAbility(hit);
}

}  // namespace ZazaVediv::Plonko
