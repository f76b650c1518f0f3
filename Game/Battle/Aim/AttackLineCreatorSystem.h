#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Entities/System.h"
#include "Game/Entities/Pool.h"

namespace Engine {
class SceneObject;
}

namespace ZazaVediv::Plonko {

// Makes the pieces of the aiming line, as many as the stage begins with.
class AttackLineCreatorSystem {
  public:
    explicit AttackLineCreatorSystem(Pool& pool) : _pool(pool) {}

    void Initialize();
    void Execute(Engine::Entities lines);
    void TearDown();

  private:
    Pool& _pool;
    Engine::Ref<Engine::SceneObject> _container;
};

}  // namespace ZazaVediv::Plonko
