#pragma once

#include "Engine/Core/Time.h"
#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Turn.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

// Offers to end an attack in which nothing is hit any more, or which lasts very long: every hit sets the time back, and
// a ball that circles can go on hitting something for minutes.
class LastHitSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        constexpr float kStep = 0.1f;
        _timer += Engine::Time::Delta();
        if (_timer < kStep) return;
        float& left = pool.lastHit().time;
        if (Turn::Is(pool, GameStatus::PLAYER_ATTACKING)) {
            _showEndAttack = left <= 0 || _attack >= kVeryLong;
            if (left > 0) left -= _timer;
            _attack += _timer;
        } else if (Turn::Is(pool, GameStatus::WAITING_INPUT)) {
            _showEndAttack = false;
            _attack = 0;
            left = Constants::LAST_HIT_TIME;
        }
        _timer = 0;
        UiUtils::UpdateEndAttackStatus(_showEndAttack);
    }

  private:
    static constexpr float kVeryLong = 20;  // seconds

    float _timer = 0;
    float _attack = 0;  // how long it has lasted
    bool _showEndAttack = false;
};

}  // namespace ZazaVediv::Plonko
