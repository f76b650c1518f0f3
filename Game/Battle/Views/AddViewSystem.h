#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Entities/System.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// Gives every entity with a template its object on the board, and takes all of them back at the end of the battle.
class AddViewSystem {
  public:
    explicit AddViewSystem(Pool& pool) : _pool(pool) {}

    // What leaves the battle destroys this object, some time after the battle itself has gone.
    void Initialize() { _container = Engine::SceneObject::Create("Game Views"); }
    void Execute(Engine::Entities entities);
    void TearDown();

  private:
    Pool& _pool;
    Engine::Ref<Engine::SceneObject> _container;
};

}  // namespace ZazaVediv::Plonko
