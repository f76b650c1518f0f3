#pragma once

#include <string>

#include "Engine/SceneFiles/Animator.h"
#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Commander/MageController.h"

namespace ZazaVediv::Plonko {

// Lets the commander's figure do what the battle asks for. What it does already is not begun anew.
class MageAnimationSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities requests) override {
        for (const Entity request : requests) {
            const std::string& name = request.mageAnimation().name;
            if (name != _lastTrigger) {
                Engine::Animator& mage = MageController::GetMageAnimator();
                mage.ResetTrigger(_lastTrigger);
                mage.SetTrigger(name);
                _lastTrigger = name;
            }
            pools.common->DestroyEntity(request);
        }
    }

  private:
    std::string _lastTrigger;
};

}  // namespace ZazaVediv::Plonko
