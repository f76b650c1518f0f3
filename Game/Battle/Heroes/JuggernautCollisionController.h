#pragma once

#include "Game/Battle/Volley/PassingCollisionController.h"

namespace ZazaVediv::Plonko {

// The juggernaut rolls through the enemies, for as long as its damage lasts. It begins with all of it.
class JuggernautCollisionController : public PassingCollisionController {
  protected:
    void OnEnable() override;
    void TouchEnemy(Entity unit, Entity enemy) override;
};

}  // namespace ZazaVediv::Plonko
