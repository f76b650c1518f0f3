#pragma once

#include "Engine/Localisation/Localisation.h"
#include "Game/Battle/BattleStep.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Views/FloatingTextManager.h"

namespace ZazaVediv::Plonko {

// When the balls are home, a number beside the commander tells what they did in all.
class VolleyTotalSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        const int dealt = StageUtils::GetDamageDealt();
        if (Turn::Is(pool, GameStatus::PLAYER_ATTACKING)) {
            _before = dealt;
        } else if (dealt > _before) {
            const float x = pool.indicatorPosition().value.x;  // he walks there
            FloatingTextManager::CreateFloatingText({.text = Engine::Localisation::Number(dealt - _before),
                                                     .popupPosition = {x > 0 ? x - 1.9f : x + 1.9f, -11.2f},
                                                     .timeOnScreen = 1.2f,
                                                     .translation = 40,
                                                     .scaleFactor = 1.25f,
                                                     .rectTransformSize = {170, 90},
                                                     .fontColor = {1, 0.88f, 0.3f, 1},
                                                     .outlineColor = {0.36f, 0.16f, 0.05f, 1},
                                                     .fontSize = 52});
        }
    }

  private:
    int _before = 0;  // damage of the stage when the volley began
};

}  // namespace ZazaVediv::Plonko
