#pragma once

#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// Somebody died: is the stage lost, or won? It ends once, and what follows is the matter of the StageFlow.
class EndStageSystem {
  public:
    explicit EndStageSystem(Pool& pool) : _pool(pool) {}

    void Execute();

  private:
    bool IsWon();
    void Lose();
    void Win();
    // A dropped chest pays all gold that the stage could have paid.
    void UpdateStageChest();
    static void StartKeyEarnAnimation();

    Pool& _pool;
};

}  // namespace ZazaVediv::Plonko
