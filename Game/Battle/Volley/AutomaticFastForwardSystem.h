#pragma once

#include "Game/Battle/Constants.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Volley/FastForward.h"

namespace ZazaVediv::Plonko {

// A volley that takes long gets faster by itself, once.
class AutomaticFastForwardSystem {
  public:
    explicit AutomaticFastForwardSystem(Pool& pool) : _pool(pool) {}

    void Execute() {
        if (Turn::Is(_pool, GameStatus::ENEMIES_ADVANCING)) _tick = 0;
        if (!Turn::Is(_pool, GameStatus::PLAYER_ATTACKING)) return;
        if (++_tick == kFramesAtFirst) SpeedUp(_pool, Constants::AUTOMATIC_FASTFORWARD_VELOCITY_MULTIPLIER);
    }

  private:
    static constexpr int kFramesAtFirst = 300;

    Pool& _pool;
    int _tick = 0;  // frames of this attack
};

}  // namespace ZazaVediv::Plonko
