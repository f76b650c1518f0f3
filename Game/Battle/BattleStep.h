#pragma once

#include "Engine/Entities/System.h"
#include "Game/Entities/Pools.h"

namespace ZazaVediv::Plonko {

// What all steps of the battle are made from: a system that has the pools at hand.
class BattleStep : public Engine::System {
  public:
    explicit BattleStep(Pools& pools) : pools(pools), pool(*pools.game) {}

  protected:
    Pools& pools;
    Pool& pool;  // the one of the battle itself
};

}  // namespace ZazaVediv::Plonko
