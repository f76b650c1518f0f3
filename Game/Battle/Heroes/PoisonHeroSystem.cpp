/*
 * Deals the poison that PoisonIvyCollisionController has left: a skull takes the place of the
 * smoke, the stored damage is applied and the poison is removed.
 */
#include "Game/Battle/Heroes/PoisonHeroSystem.h"

#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/Heroes/HeroHits.h"
#include "Game/Battle/Views/EnemyViewController.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"

namespace ZazaVediv::Plonko {

void PoisonHeroSystem::Execute(Engine::Entities) {
    // Goes by all carriers, not by the entities passed in. The list is taken before the loop,
    // since RemovePoisonHero changes the group.
    const auto poisoned = pool.GetGroup(GameMatcher::PoisonHero).GetEntities();
    for (const Entity enemy : poisoned) {
        EnemyViewController& view = EnemyViewController::Of(enemy);
        // Has to come before the skull joins the same list, or the skull would be returned with
        // the smoke.
        view.ReturnParticles();
        if (Engine::SceneObject* skull = Effects::ShowFor(1, "PoisonivyDamage", view.Object().Position())) {
            view.AddParticleToList(skull);
            skull->SetLocalScale(0.7f);
        }
        HurtWithHero(enemy, HeroType::PoisonIvy, enemy.poisonHero().Damage);
        enemy.RemovePoisonHero();
    }
    if (!poisoned.empty()) GameServices::GetAudioService().PlayEffect("poison_ivy_touch");
}

}  // namespace ZazaVediv::Plonko
