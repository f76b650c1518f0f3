#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Scene/Scene.h"
#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Constants.h"

namespace ZazaVediv::Plonko {

// The indicator goes when the player may aim again, and when the battle is being left.
class IndicatorDisableSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Initialize() override { _indicator = Engine::Scene::FindByTag("FirstUnitIndicator"); }
    void Execute(Engine::Entities) override {
        _indicator->SetPosition({0, _indicator->Position().y, Constants::ATTACK_LINE_Z});
        _indicator->Children().at(0)->SetActive(false);
    }

  private:
    Engine::Ref<Engine::SceneObject> _indicator;
};

}  // namespace ZazaVediv::Plonko
