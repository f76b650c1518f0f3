#pragma once

#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Moves every enemy down the board by its speed, a new one by one row. Marks those that are now on the last row, as
// they hit the wall, and those that can reach it with their next move, for the warning.
class FallSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override;

  private:
    void Move(Entity enemy);
};

}  // namespace ZazaVediv::Plonko
