#pragma once

#include "Engine/Core/Ref.h"
#include "Game/Battle/BattleStep.h"

namespace Engine {
class SceneObject;
}

namespace ZazaVediv::Plonko {

// Makes the pieces of the aiming line, as many as the stage begins with.
class AttackLineCreatorSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Initialize() override;
    void Execute(Engine::Entities lines) override;
    void TearDown() override;

  private:
    Engine::Ref<Engine::SceneObject> _container;
};

}  // namespace ZazaVediv::Plonko
