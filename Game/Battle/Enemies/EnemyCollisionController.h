#pragma once

#include "Engine/Scene/Component.h"
#include "Game/Entities/Entity.h"

namespace ZazaVediv::Plonko {

// Shows on an enemy what hits it. Balls and heroes bring their damage themselves, the hotshot's shot has nobody behind
// it and deals it here.
class EnemyCollisionController : public Engine::Component {
  protected:
    void OnContact(const Engine::Contact& contact) override;
    void OnTrigger(Engine::Collider& other) override;

  private:
    void TakeShot(Entity enemy);
    // Sparks in the colour of the ball.
    static void UnitAttackAnimation(Entity enemy, Entity unit, Engine::Vec3 position);
};

}  // namespace ZazaVediv::Plonko
