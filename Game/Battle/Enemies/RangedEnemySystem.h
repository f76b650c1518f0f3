#pragma once

#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Ranged enemies shoot over those before them, once they have come close enough. The player may go on meanwhile.
class RangedEnemySystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override;

  private:
    void RangeAttack(Entity enemy);
};

}  // namespace ZazaVediv::Plonko
