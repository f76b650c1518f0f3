#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"
#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// Moves what carries the commander's figure to where the battle wants it.
class MagePositioningSystem {
  public:
    explicit MagePositioningSystem(Pool& pool) : _pool(pool) {}

    void Initialize();
    void Execute();
    void TearDown() { _pool.RemoveMagePosition(); }

  private:
    Pool& _pool;
    Engine::Ref<Engine::SceneObject> _mageContainer;
    Engine::Tween _tween;
};

}  // namespace ZazaVediv::Plonko
