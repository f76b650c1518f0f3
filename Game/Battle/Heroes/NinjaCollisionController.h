#pragma once

#include "Game/Battle/Volley/PassingCollisionController.h"

namespace ZazaVediv::Plonko {

// The ninja slashes the first enemies that it flies through.
class NinjaCollisionController : public PassingCollisionController {
  protected:
    void OnEnable() override;
    void TouchEnemy(Entity unit, Entity enemy) override;
};

}  // namespace ZazaVediv::Plonko
