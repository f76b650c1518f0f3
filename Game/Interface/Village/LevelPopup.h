#pragma once

#include "Engine/Scene/Component.h"

namespace ZazaVediv::Plonko {

// The banner on the main screen that announces the commander's new level for three seconds.
class LevelPopup : public Engine::Component {
  public:
    void Appear();
    void Disappear();
};

}  // namespace ZazaVediv::Plonko
