#pragma once

#include "Game/Battle/Heroes/HeroCollisionController.h"

namespace ZazaVediv::Plonko {

// The poison ivy leaves poison on whom it hits, which works with the enemy's next move. More hits add none.
class PoisonIvyCollisionController : public HeroCollisionController {
  protected:
    void UseAbility(const Hit& hit) override;
};

}  // namespace ZazaVediv::Plonko
