#pragma once

#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Tween.h"

namespace ZazaVediv::Plonko {

// The banner on the main screen that announces the commander's new level, for three seconds or until somebody taps.
class LevelPopup : public Engine::Component {
  public:
    // Tells when it is gone, unless the screen goes first. A tap has not got to its button by then.
    void Appear(Engine::Callback<void()> onGone);
    void Disappear();

  protected:
    void OnDisable() override;

  private:
    Engine::Callback<void()> _onGone;
    Engine::Connection _touches;
    Engine::Tween _end;
};

}  // namespace ZazaVediv::Plonko
