#pragma once

#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Every enemy moves down the board by its speed; a new one comes in by one row. Who now stands on the last row will hit
// the wall, and who gets there with the next move is warned of.
class FallSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override;

  private:
    void Move(Entity enemy);
};

}  // namespace ZazaVediv::Plonko
