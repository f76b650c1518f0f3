#pragma once

#include "Game/Battle/Volley/SolidCollisionController.h"

namespace ZazaVediv::Plonko {

// A hero that hurts what it bounces off, and then does something of its own to it. From below, a shield keeps off both.
class HeroCollisionController : public SolidCollisionController {
  protected:
    virtual void UseAbility(const Hit& hit) = 0;

    void HitEnemy(const Hit& hit) final;
};

}  // namespace ZazaVediv::Plonko
