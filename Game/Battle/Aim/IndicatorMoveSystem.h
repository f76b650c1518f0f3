#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Shows where the first ball of a volley came back: the commander's figure will walk there, and the next volley starts
// from there.
class IndicatorMoveSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Initialize() override;
    void Execute(Engine::Entities) override;

  private:
    Engine::Ref<Engine::SceneObject> _indicator;
    int _returnedFirstUnitCount = 0;  // the beginning of the battle counts too
};

}  // namespace ZazaVediv::Plonko
