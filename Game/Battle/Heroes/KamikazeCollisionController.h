#pragma once

#include "Game/Battle/Volley/SolidCollisionController.h"

namespace ZazaVediv::Plonko {

// The kamikaze blows itself up with the first enemy that it hits, and hurts all those around him. No shield helps.
class KamikazeCollisionController : public SolidCollisionController {
  protected:
    void HitEnemy(const Hit& hit) override;
};

}  // namespace ZazaVediv::Plonko
