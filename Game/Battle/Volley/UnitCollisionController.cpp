/*
 * Turns a ball's hit into damage and a sound, unless a shield takes the blow.
 */
#include "Game/Battle/Volley/UnitCollisionController.h"

#include "Game/Core/GameEvents.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Entities/Components.h"

namespace ZazaVediv::Plonko {

void UnitCollisionController::HitEnemy(const Hit& hit) {
    if (!hit.isShielded) {
        hit.enemy.health().ApplyDamage(hit.unit.damage().value);
        // Inside the condition, so a shielded hit is not reported as a hit.
        GameEvents::RaiseHitEnemyEvent();
    }
    GameServices::GetAudioService().PlayEffect(hit.isShielded ? "shieldhit" : "enemyhit");
}

}  // namespace ZazaVediv::Plonko
