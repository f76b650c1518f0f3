/*
 * Handles what a hero that stays a trigger runs into: enemies go to the subclass through
 * TouchEnemy, while at walls the velocity is turned here, since physics does not push a trigger
 * back.
 */
#include "Game/Battle/Volley/PassingCollisionController.h"

#include "Engine/Entities/EntityLink.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Volley/Bounce.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"

namespace ZazaVediv::Plonko {

void PassingCollisionController::OnTrigger(Engine::Collider& other) {
    if (other.Object().layer == "EnemySoft") {
        const Entity unit = Engine::EntityLink::Find(Object()), enemy = Engine::EntityLink::Find(other.Object());
        if (unit.hasDamage() && enemy.hasHealth()) TouchEnemy(unit, enemy);
    }
    Engine::Body& body = *Object().Get<Engine::Body>();
    if (other.Object().layer == "Wall") {
        Bounce::ReflectOff(other, body);
        GameServices::GetAudioService().PlayEffect("hitwall");
    }
    // Comes after the reflection, so that it corrects the velocity already turned. Below the
    // threshold the aim is left as it was.
    if (Object().Position().y > Constants::HERO_UNIT_THRESHOLD_Y) Bounce::CorrectFlat(body);
}

}  // namespace ZazaVediv::Plonko
