#pragma once

#include "Game/Battle/Heroes/HeroCollisionController.h"
#include "Game/Entities/Components.h"

namespace ZazaVediv::Plonko {

// Lightning leaps on from whom the stormcaller hits.
class StormcallerCollisionController : public HeroCollisionController {
  protected:
    void UseAbility(const Hit& hit) override { hit.enemy.IsStormcallerHero(true); }
};

}  // namespace ZazaVediv::Plonko
