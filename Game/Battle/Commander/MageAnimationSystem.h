#pragma once

#include <string>

#include "Engine/Clips/Animator.h"
#include "Engine/Entities/System.h"
#include "Game/Battle/Commander/MageController.h"
#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// Lets the commander's figure do what the battle asks for. What it does already is not begun anew.
class MageAnimationSystem {
  public:
    explicit MageAnimationSystem(Pool& pool) : _pool(pool) {}

    void Execute(Engine::Entities requests) {
        for (const Entity request : requests) {
            const std::string& name = request.mageAnimation().name;
            if (name != _lastTrigger) {
                Engine::Animator& mage = MageController::GetMageAnimator();
                mage.ResetTrigger(_lastTrigger);
                mage.SetTrigger(name);
                _lastTrigger = name;
            }
            _pool.DestroyEntity(request);
        }
    }

  private:
    Pool& _pool;
    std::string _lastTrigger;
};

}  // namespace ZazaVediv::Plonko
