#pragma once

#include <cmath>
#include <utility>

#include "Engine/Core/Time.h"
#include "Engine/Graphics/Screen.h"
#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Volley/Recall.h"

namespace ZazaVediv::Plonko {

// A swipe down the board calls the volley back. Another one soon after it is meant for the same volley, and launches
// none.
struct AttackCancelSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities touches) override {
        for (const Entity touch : touches) {
            if (!IsRecall(touch.fingerSwipe().finger)) continue;
            Recall::Request(pools);
            const int64_t now = Engine::Time::Frame();
            if (now - std::exchange(_lastFrame, now) < kFramesBetween) pool.IsAttackStart(false);
        }
    }

  private:
    static constexpr int kFramesBetween = 60;

    static bool IsRecall(const Engine::Finger& finger) {
        return !finger.isOverInterface && finger.swipeDelta.y < -std::abs(finger.swipeDelta.x) &&
               finger.startPosition.y < Constants::SAFE_SPACE_SCREEN_TOP * Engine::Screen::Size().y;
    }

    int64_t _lastFrame = -kFramesBetween;
};

}  // namespace ZazaVediv::Plonko
