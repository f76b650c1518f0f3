#pragma once

#include "Engine/Scene/Component.h"
#include "Game/Entities/Entity.h"

namespace ZazaVediv::Plonko {

// What the heroes do that pass through enemies. Nothing stops them, so they turn back at the walls by themselves.
class PassingCollisionController : public Engine::Component {
  protected:
    // Both are there, the enemy with its health and the unit with its damage.
    virtual void TouchEnemy(Entity unit, Entity enemy) = 0;

    void OnTrigger(Engine::Collider& other) override;
};

}  // namespace ZazaVediv::Plonko
