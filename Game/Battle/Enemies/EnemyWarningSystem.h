#pragma once

#include <string_view>

#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// Marks the enemies that will hit the wall with their next move, and explains the uppermost of them to a new player.
class EnemyWarningSystem {
  public:
    explicit EnemyWarningSystem(Pool& pool) : _pool(pool) {}

    void Execute();

  private:
    void ShowWarning(Entity enemy);
    void Explain(std::string_view enemyType);

    Pool& _pool;
};

}  // namespace ZazaVediv::Plonko
