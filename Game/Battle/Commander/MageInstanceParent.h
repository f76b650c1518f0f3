#pragma once

#include "Engine/Scene/Component.h"
#include "Game/Battle/Commander/MageController.h"

namespace ZazaVediv::Plonko {

// A place for the commander's figure: it comes here whenever this object is switched on.
class MageInstanceParent : public Engine::Component {
  protected:
    void OnEnable() override { MageController::MoveMageTo(Object()); }
};

}  // namespace ZazaVediv::Plonko
