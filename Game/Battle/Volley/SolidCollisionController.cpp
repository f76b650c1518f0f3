/*
 * Handles the contacts of units that physics bounces: a hit on an enemy is described as a Hit and
 * left to the subclass, a wall makes a sound, and each contact ends with the correction of a flat
 * flight.
 */
#include "Game/Battle/Volley/SolidCollisionController.h"

#include "Engine/Entities/EntityLink.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/ContactHelper.h"
#include "Game/Battle/Volley/Bounce.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"

namespace ZazaVediv::Plonko {

void SolidCollisionController::OnContact(const Engine::Contact& contact) {
    const Engine::SceneObject& other = contact.other.Object();
    if (other.layer == "EnemySoft") {
        const Entity unit = Engine::EntityLink::Find(Object()), enemy = Engine::EntityLink::Find(other);
        if (unit.hasDamage() && enemy.hasHealth()) {
            const int side = ContactHelper::GetContactDirection(contact.other.Bounds(), contact.point);
            // The side is a set of flags, so Down together with another flag still counts as from
            // below.
            HitEnemy({unit, enemy, contact, side, (side & Down) && enemy.isShield()});
        }
    }
    if (other.layer == "Wall") GameServices::GetAudioService().PlayEffect("hitwall");
    Bounce::CorrectFlat(*Object().Get<Engine::Body>());
}

}  // namespace ZazaVediv::Plonko
