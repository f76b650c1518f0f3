#pragma once

#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// Every enemy moves down the board by its speed; a new one comes in by one row. Who now stands on the last row will hit
// the wall, and who gets there with the next move is warned of.
class FallSystem {
  public:
    explicit FallSystem(Pool& pool) : _pool(pool) {}

    void Execute();

  private:
    void Move(Entity enemy);

    Pool& _pool;
};

}  // namespace ZazaVediv::Plonko
