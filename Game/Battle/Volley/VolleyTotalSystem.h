#pragma once

#include "Engine/Localisation/Localisation.h"
#include "Game/Battle/BattleStep.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Views/FloatingTextManager.h"

namespace ZazaVediv::Plonko {

// When the balls are home, and the commander where the next ones start, a number beside him tells their damage in all.
class VolleyTotalSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        const int dealt = StageUtils::GetDamageDealt();
        if (Turn::Is(pool, GameStatus::PLAYER_ATTACKING)) {
            _before = dealt;
        } else if (dealt > _before) {
            constexpr float kHisWay = 0.45f;
            Turn::After(pool, kHisWay, [this, total = dealt - _before] { Show(total); });
        }
    }

  private:
    void Show(int total) {
        if (Turn::IsStageOver(pool)) return;
        const float x = pool.indicatorPosition().value.x;
        const bool isLeft = x > 0;         // where there is more room
        constexpr float kToMiddle = 3.7f;  // of the number's place, which never reaches him, however much it grows
        FloatingTextManager::CreateFloatingText(
            {.text = Engine::Localisation::Number(total),
             .popupPosition = {isLeft ? x - kToMiddle : x + kToMiddle, -11.3f},
             .timeOnScreen = 1.2f,
             .translation = 40,
             .scaleFactor = 1.25f,
             .rectTransformSize = {300, 90},
             .fontColor = {1, 1, 1, 1},  // golden, it would look like gold that was won
             .outlineColor = {0.36f, 0.16f, 0.05f, 1},
             .fontSize = 52,
             .alignment = isLeft ? Engine::HorizontalAlign::Right : Engine::HorizontalAlign::Left});
    }

    int _before = 0;  // damage of the stage when the volley began
};

}  // namespace ZazaVediv::Plonko
