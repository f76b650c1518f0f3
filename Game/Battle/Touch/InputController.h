#pragma once

#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Scene/Component.h"

namespace Engine {
struct Finger;
}

namespace ZazaVediv::Plonko {

// Turns touch events into entities, which the steps of the battle read in their order. Each lives until the end of the
// next pass.
class InputController : public Engine::Component {
  public:
    // Where a touch aims, in the world.
    static constexpr Engine::Rect gameArea{-15, -8.45f, 30, 25};

  protected:
    void OnEnable() override;
    void OnDisable() override { _connections.clear(); }

  private:
    std::vector<Engine::Connection> _connections;
};

}  // namespace ZazaVediv::Plonko
