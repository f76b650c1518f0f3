#pragma once

#include "Game/Battle/Heroes/HeroCollisionController.h"

namespace ZazaVediv::Plonko {

// The hotshot fires a shot through whom it hits, straight away from the side that it hit.
class HotshotCollisionController : public HeroCollisionController {
  protected:
    void UseAbility(const Hit& hit) override;
};

}  // namespace ZazaVediv::Plonko
