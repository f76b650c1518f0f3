#pragma once

#include "Engine/Scene/Component.h"
#include "Game/Entities/Entity.h"

namespace ZazaVediv::Plonko {

// Shows sparks on an enemy that is hit. Balls and heroes deal their damage in scripts of their own; the hotshot's shot
// has no entity, so its damage is dealt here.
class EnemyCollisionController : public Engine::Component {
  protected:
    void OnContact(const Engine::Contact& contact) override;
    void OnTrigger(Engine::Collider& other) override;

  private:
    void TakeShot(Entity enemy);
    // Sparks in the colour of the ball; a hero's are white.
    static void UnitAttackAnimation(Entity enemy, Entity unit, Engine::Vec3 position);
};

}  // namespace ZazaVediv::Plonko
