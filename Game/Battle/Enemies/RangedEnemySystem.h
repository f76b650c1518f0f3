#pragma once

#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// Ranged enemies shoot over those before them, once they have come close enough. The player may go on meanwhile.
class RangedEnemySystem {
  public:
    explicit RangedEnemySystem(Pool& pool) : _pool(pool) {}

    void Execute();

  private:
    void RangeAttack(Entity enemy);

    Pool& _pool;
};

}  // namespace ZazaVediv::Plonko
