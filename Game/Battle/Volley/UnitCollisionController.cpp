#include "Game/Battle/Volley/UnitCollisionController.h"

#include "Game/Core/GameEvents.h"
#include "Game/Entities/Components.h"
#include "Game/Services/GameServices.h"
#include "Game/Services/IMusicAudio.h"

namespace ZazaVediv::Plonko {

void UnitCollisionController::HitEnemy(const Hit& hit) {
    if (!hit.isShielded) {
        hit.enemy.health().ApplyDamage(hit.unit.damage().value);
        GameEvents::RaiseHitEnemyEvent();
    }
    GameServices::GetAudioService().PlayEffect(hit.isShielded ? "shieldhit" : "enemyhit");
}

}  // namespace ZazaVediv::Plonko
