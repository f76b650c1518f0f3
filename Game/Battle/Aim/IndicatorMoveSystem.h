#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// Shows where the first ball of a volley came back: the commander's figure will walk there, and the next volley starts
// from there.
class IndicatorMoveSystem {
  public:
    explicit IndicatorMoveSystem(Pool& pool) : _pool(pool) {}

    void Initialize();
    void Execute();

  private:
    Pool& _pool;
    Engine::Ref<Engine::SceneObject> _indicator;
    int _returnedFirstUnitCount = 0;  // the beginning of the battle counts too
};

}  // namespace ZazaVediv::Plonko
