#pragma once

#include <string>

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Views/FloatingTextManager.h"
#include "Game/Stage/StageUtils.h"

namespace ZazaVediv::Plonko {

// When the balls are home, a number at the wall tells what they did in all.
class VolleyTotalSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        const int dealt = StageUtils::GetDamageDealt();
        if (Turn::Is(pool, GameStatus::PLAYER_ATTACKING)) {
            _before = dealt;
        } else if (dealt > _before) {
            FloatingTextManager::CreateFloatingText({.text = std::to_string(dealt - _before),
                                                     .popupPosition = {pool.indicatorPosition().value.x, -7.6f},
                                                     .timeOnScreen = 1.2f,
                                                     .translation = 60,
                                                     .scaleFactor = 1.25f,
                                                     .rectTransformSize = {300, 90},
                                                     .fontColor = {1, 0.88f, 0.3f, 1},
                                                     .outlineColor = {0.36f, 0.16f, 0.05f, 1},
                                                     .fontSize = 52});
        }
    }

  private:
    int _before = 0;  // damage of the stage when the volley began
};

}  // namespace ZazaVediv::Plonko
