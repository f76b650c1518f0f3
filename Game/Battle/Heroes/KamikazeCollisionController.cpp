/*
 * Hurts the enemies around the one that was hit, that one included, and then marks the unit dead.
 */
#include "Game/Battle/Heroes/KamikazeCollisionController.h"

#include "Game/Battle/Effects.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/Heroes/HeroHits.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Core/GameEvents.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Entities/Pools.h"

namespace ZazaVediv::Plonko {

void KamikazeCollisionController::HitEnemy(const Hit& hit) {
    if (hit.unit.isDead()) return;  // two at once: it is gone with the first
    // The reach goes from the origin cell: (2, 3) gives columns 1 to 3 and rows 2 to 4. Each enemy
    // is listed once, so a large one is hurt once.
    for (const Entity enemy : GridUtils::GetNeighbors(*Pools::sharedInstance().game, hit.enemy.node().origin, 1)) {
        // A ghost is spared, but the unit blows up and dies even when a ghost was hit.
        if (!enemy.hasHealth() || IsGhost(enemy)) continue;
        HurtWithHero(enemy, HeroType::Kamikaze, hit.unit.damage().value);
        Effects::ShowFor(1, "KamikazeSmoke", enemy.view().controller->Position());
        GameEvents::RaiseHitEnemyEvent();
    }
    GameServices::GetAudioService().PlayEffect("kamikaze_hit");
    hit.unit.IsDead(true);
}

}  // namespace ZazaVediv::Plonko
