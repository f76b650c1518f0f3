/*
 * Answers the physics callbacks of an enemy's collider. A solid contact just shows sparks where
 * the two touch; a trigger shows them at the enemy's own position, as it brings no contact point,
 * and for the hotshot's shot also queues damage. Both ways end in UnitAttackAnimation.
 */
#include "Game/Battle/Enemies/EnemyCollisionController.h"

#include "Engine/Entities/EntityLink.h"
#include "Engine/Graphics/ParticleEffect.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Contact.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Content/UnitVisualFactory.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Entities/Components.h"
#include "Game/Player/HeroUnitUtils.h"

namespace ZazaVediv::Plonko {

using Engine::EntityLink;

void EnemyCollisionController::OnContact(const Engine::Contact& contact) {
    const Engine::SceneObject& other = contact.other.Object();
    const Entity enemy = EntityLink::Find(Object()), unit = EntityLink::Find(other);
    // Walls and other bodies touch enemies too, and either side may have no entity linked to it.
    if ((other.layer != "Unit" && other.layer != "HeroUnit") || !enemy || !unit) return;
    UnitAttackAnimation(enemy, unit, Engine::Vec3(contact.point, Constants::EFFECT_Z));
}

void EnemyCollisionController::OnTrigger(Engine::Collider& other) {
    const Entity enemy = EntityLink::Find(Object());
    if (!enemy) return;
    const std::string& layer = other.Object().layer;
    if (layer == "HotshotUnit") TakeShot(enemy);
    if (layer == "HotshotUnit" || layer == "HeroUnit") {
        UnitAttackAnimation(enemy, EntityLink::Find(other.Object()), Object().Position());
    }
}

void EnemyCollisionController::TakeShot(Entity enemy) {
    // A shot does half the hero's damage, rounded down: 15 gives 7.
    const int damage = HeroUnitUtils::GetHeroUnitOfType(HeroType::Hotshot)->Damage() / 2;
    // Only queued; HealthSystem takes it from the health in its next pass.
    enemy.health().ApplyDamage(damage);
    StageUtils::GiveDamageWithHeroUnit("hotshot_projectile", 0, damage);
    GameServices::GetAudioService().PlayEffect("hotshot_hit");
}

void EnemyCollisionController::UnitAttackAnimation(Entity enemy, Entity unit, Engine::Vec3 position) {
    // An ordinary enemy gets 1.2, a strong one 1.8, and a superstrong one 2.4 through SizeOn.
    const float scale = enemy.enemy().data.type == "strong" ? 1.8f : Effects::SizeOn(enemy, 1.2f);
    Engine::SceneObject* sparks = Effects::Show("unit_attack_particle", position, scale);
    if (!sparks) return;  // there are plenty already
    auto& colors = sparks->Get<Engine::ParticleEffect>()->colors;
    // Both branches must set the colours, as the pooled object may still have those of its last
    // use.
    if (unit.hasUnit()) colors = UnitVisualFactory::Instance().GetUnitColor(unit.unit().data.powerLevel);
    else colors = {Engine::Color{}};
    Effects::ReturnAfter(sparks, Effects::DurationOf(*sparks));
}

}  // namespace ZazaVediv::Plonko
