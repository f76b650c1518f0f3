#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Commander/MageController.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Turn.h"

namespace ZazaVediv::Plonko {

// The commander walks to where the first ball of the volley came back; the next one starts from there. At the end of
// the stage his place is in the menu, but the figure is seen where it stood until the battle is gone.
class MageSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        if (Turn::Is(*pools.game, GameStatus::ENEMIES_SPAWNING)) {
            Engine::Vec3 place = pools.common->magePosition().position;
            place.x = pools.game->indicatorPosition().value.x;
            pools.common->ReplaceMagePosition(place, 0.4f, true, nullptr);
        } else {
            StayHere();
            pools.common->ReplaceMagePosition(Constants::MAGE_MAIN_MENU_POSITION, 0, false, nullptr);
        }
    }

    void TearDown() override {
        if (!_stand) return;
        MageController::MoveMageHome();
        _stand->Destroy();
    }

  private:
    void StayHere() {
        if (_stand) return;
        const Engine::Vec3 place = MageController::GetMageInstance().Position();
        _stand = Engine::SceneObject::Create("Stand");
        _stand->SetPosition(place);
        MageController::MoveMageTo(*_stand);
    }

    Engine::Ref<Engine::SceneObject> _stand;
};

}  // namespace ZazaVediv::Plonko
