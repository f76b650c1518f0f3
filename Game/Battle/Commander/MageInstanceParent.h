#pragma once

#include "Engine/Scene/Component.h"
#include "Game/Battle/Commander/MageController.h"

namespace ZazaVediv::Plonko {

// The home of the commander's figure: it comes here whenever this object is switched on.
class MageInstanceParent : public Engine::Component {
  protected:
    void OnEnable() override { MageController::LetMageLiveAt(Object()); }
};

}  // namespace ZazaVediv::Plonko
