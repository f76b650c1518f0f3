/*
 * Counts the hit for the hotshot, shows smoke at the body that was hit and sends a separate shot
 * from there, away from the side of the hit.
 */
#include "Game/Battle/Heroes/HotshotCollisionController.h"

#include "Engine/Physics/Body.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/ContactHelper.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/Heroes/HeroHits.h"

namespace ZazaVediv::Plonko {

// The side is a set of flags and the first match wins: Down together with Left gives (0, 1). With
// none of the three the shot goes down.
static Engine::Vec2 AwayFrom(int side) {
    if (side & Down) return {0, 1};
    if (side & Left) return {1, 0};
    if (side & Right) return {-1, 0};
    return {0, -1};
}

void HotshotCollisionController::UseAbility(const Hit& hit) {
    // Counts only, because HitEnemy has already applied this damage before it calls the ability.
    CountHeroHit(HeroType::Hotshot, hit.unit.damage().value);

    const Engine::Vec2 direction = AwayFrom(hit.side);
    const Engine::Vec3 place = hit.contact.other.Object().Position();
    if (Engine::SceneObject* smoke = Effects::ShowFor(1, "HotshotSmoke", place)) {
        const float size = Effects::SizeOn(hit.enemy, 1.8f);
        smoke->SetLocalScale({size, 0.4f * size, size});
        Effects::Point(*smoke, direction);
    }
    // It returns by itself when it has left the screen.
    Engine::SceneObject& shot = Engine::Need(Effects::Show("HotshotUnit", place), "the hotshot's shot");
    // Hangs beside the hero, not under it, so the hero's movement does not carry the shot along.
    shot.SetParent(Object().Parent(), Engine::SceneObject::Keep::WorldPlace);
    Effects::Point(shot, direction);
    shot.Get<Engine::Body>()->AddForce(direction * 500);
}

}  // namespace ZazaVediv::Plonko
