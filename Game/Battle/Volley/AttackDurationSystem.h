#pragma once

#include <optional>

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"

namespace ZazaVediv::Plonko {

// Notes how long each attack took. The last one of a stage ends with the stage.
class AttackDurationSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        const float now = StageUtils::GetStageTimeElapsed();
        if (_begin) StageUtils::AddAttackDuration(now - *_begin);
        _begin.reset();
        if (Turn::Is(pool, GameStatus::PLAYER_ATTACKING)) _begin = now;
    }

  private:
    std::optional<float> _begin;  // of the attack that goes on
};

}  // namespace ZazaVediv::Plonko
