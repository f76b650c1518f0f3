#pragma once

#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Somebody died: is the stage lost, or won? It ends once, and what follows is the matter of the StageFlow.
class EndStageSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override;
    // Gives the player the chest that dropped, if one did. It pays all gold that the stage could have paid.
    static void GiveChest(Pool& pool);

  private:
    bool IsWon();
    void Lose();
    void Win();
    static void StartKeyEarnAnimation();
};

// The same, asked in every pass and not only when somebody died.
using StageSystem = EndStageSystem;

}  // namespace ZazaVediv::Plonko
