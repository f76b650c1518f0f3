/*
 * Stores the unit's damage on the enemy as poison and hangs smoke on its view, which
 * PoisonHeroSystem later returns.
 */
#include "Game/Battle/Heroes/PoisonIvyCollisionController.h"

#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/Views/EnemyViewController.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Entities/Components.h"

namespace ZazaVediv::Plonko {

void PoisonIvyCollisionController::UseAbility(const Hit& hit) {
    GameServices::GetAudioService().PlayEffect("poison_ivy_hit");
    // An enemy that carries poison keeps the first amount and gets no second smoke; the sound
    // above comes with each such hit.
    if (hit.enemy.hasPoisonHero()) return;
    hit.enemy.AddPoisonHero(hit.unit.damage().value);

    EnemyViewController& view = EnemyViewController::Of(hit.enemy);
    view.AddParticleToList(Effects::Show("PoisonivySmoke", view.Object().Position(), Effects::SizeOn(hit.enemy, 1.4f)));
}

}  // namespace ZazaVediv::Plonko
