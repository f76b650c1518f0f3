#pragma once

#include <cmath>

#include "Engine/Graphics/Screen.h"
#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Volley/Recall.h"

namespace ZazaVediv::Plonko {

// A swipe down calls the volley back.
struct AttackCancelSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities touches) override {
        for (const Entity touch : touches) {
            if (IsRecall(touch.fingerSwipe().finger)) Recall::Request(pools);
        }
    }

  private:
    static bool IsRecall(const Engine::Finger& finger) {
        return finger.swipeDelta.y < -std::abs(finger.swipeDelta.x) &&
               finger.startPosition.y < Constants::SAFE_SPACE_SCREEN_TOP * Engine::Screen::Size().y;
    }
};

}  // namespace ZazaVediv::Plonko
