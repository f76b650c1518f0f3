#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"
#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Moves what carries the commander's figure to where the battle wants it.
class MagePositioningSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Initialize() override;
    void Execute(Engine::Entities) override;
    void TearDown() override { pools.common->RemoveMagePosition(); }

  private:
    Engine::Ref<Engine::SceneObject> _mageContainer;
    Engine::Tween _tween;
};

}  // namespace ZazaVediv::Plonko
