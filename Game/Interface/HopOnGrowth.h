#pragma once

#include <optional>

#include "Engine/Scene/Component.h"
#include "Engine/Scene/Tween.h"

namespace ZazaVediv::Plonko {

// The object grows by so much of its size, and shrinks again.
Engine::Tween Hop(Engine::SceneObject& object, float by, float seconds);

// Makes its object hop when a number grows, so that an upgrade is seen on what it upgrades. While a tutorial stops the
// game and darkens it, the hop waits.
class HopOnGrowth : public Engine::Component {
  public:
    void Show(int number);

  private:
    std::optional<int> _shown;
    Engine::Tween _hop;
};

}  // namespace ZazaVediv::Plonko
