#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Gives every entity with a template its object on the board, and takes all of them back at the end of the battle.
class AddViewSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    // What leaves the battle destroys this object, some time after the battle itself has gone.
    void Initialize() override { _container = Engine::SceneObject::Create("Game Views"); }
    void Execute(Engine::Entities entities) override;
    void TearDown() override;

  private:
    Engine::Ref<Engine::SceneObject> _container;
};

}  // namespace ZazaVediv::Plonko
