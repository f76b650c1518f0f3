#pragma once

#include "Game/Battle/Volley/SolidCollisionController.h"

namespace ZazaVediv::Plonko {

// A ball hurts every enemy that it hits.
class UnitCollisionController : public SolidCollisionController {
  protected:
    void HitEnemy(const Hit& hit) override;
};

}  // namespace ZazaVediv::Plonko
