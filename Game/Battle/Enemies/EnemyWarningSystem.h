#pragma once

#include <string_view>

#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Marks the enemies that will hit the wall with their next move, and explains the uppermost of them to a new player.
class EnemyWarningSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override;

  private:
    void ShowWarning(Entity enemy);
    void Explain(std::string_view enemyType);
};

}  // namespace ZazaVediv::Plonko
