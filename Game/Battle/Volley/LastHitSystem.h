#pragma once

#include <utility>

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
        float& left = pool.lastHit().time;
        if (!Turn::Is(pool, GameStatus::PLAYER_ATTACKING)) {
            left = Constants::LAST_HIT_TIME;
            _timer = _attack = 0;
            if (std::exchange(_showEndAttack, false)) UiUtils::UpdateEndAttackStatus(false);
            return;
        }
        constexpr float kStep = 0.1f;
        _timer += Engine::Time::Delta();
        if (_timer < kStep) return;
        _showEndAttack = left <= 0 || _attack >= kVeryLong;
        if (left > 0) left -= _timer;
        _attack += _timer;
        _timer = 0;
        UiUtils::UpdateEndAttackStatus(_showEndAttack);
    }

  private:
    static constexpr float kVeryLong = 20;  // seconds

    float _timer = 0;
    float _attack = 0;           // how long it has lasted
    bool _showEndAttack = true;  // as an earlier battle may have left it
};

}  // namespace ZazaVediv::Plonko
