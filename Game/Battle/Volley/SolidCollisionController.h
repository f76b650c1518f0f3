#pragma once

#include "Engine/Physics/Contact.h"
#include "Engine/Scene/Component.h"
#include "Game/Entities/Entity.h"

namespace ZazaVediv::Plonko {

// What all balls and heroes do that bounce off things. What a hit does to an enemy is up to each kind.
class SolidCollisionController : public Engine::Component {
  protected:
    struct Hit {
        Entity unit, enemy;
        const Engine::Contact& contact;
        int side;         // of the enemy, as ContactDirection flags
        bool isShielded;  // it was hit from below, where it carries a shield
    };
    // Both are there, the enemy with its health and the unit with its damage.
    virtual void HitEnemy(const Hit& hit) = 0;

    void OnContact(const Engine::Contact& contact) override;
};

}  // namespace ZazaVediv::Plonko
