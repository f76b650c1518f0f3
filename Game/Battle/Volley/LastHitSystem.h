#pragma once

#include "Engine/Core/Time.h"
#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Turn.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

// Offers to end an attack in which nothing is hit any more. Every hit sets the time back.
class LastHitSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        constexpr float kStep = 0.1f;
        _timer += Engine::Time::Delta();
        if (_timer < kStep) return;
        float& left = pool.lastHit().time;
        if (Turn::Is(pool, GameStatus::PLAYER_ATTACKING)) {
            _showEndAttack = left <= 0;
            if (!_showEndAttack) left -= _timer;
        } else if (Turn::Is(pool, GameStatus::WAITING_INPUT)) {
            _showEndAttack = false;
            left = Constants::LAST_HIT_TIME;
        }
        _timer = 0;
        UiUtils::UpdateEndAttackStatus(_showEndAttack);
    }

  private:
    float _timer = 0;
    bool _showEndAttack = false;
};

}  // namespace ZazaVediv::Plonko
