#pragma once

#include "Engine/Core/Time.h"
#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Volley/FastForward.h"

namespace ZazaVediv::Plonko {

// A volley that takes long gets faster by itself, once.
class AutomaticFastForwardSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        if (Turn::Is(pool, GameStatus::ENEMIES_ADVANCING)) _tick = 0;
        // A tutorial that stops time is not the volley's fault.
        if (!Turn::Is(pool, GameStatus::PLAYER_ATTACKING) || Engine::Time::Delta() == 0) return;
        if (++_tick == kFramesAtFirst) SpeedUp(pool, Constants::AUTOMATIC_FASTFORWARD_VELOCITY_MULTIPLIER);
    }

  private:
    static constexpr int kFramesAtFirst = 300;

    int _tick = 0;  // frames of this attack
};

}  // namespace ZazaVediv::Plonko
