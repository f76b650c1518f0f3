#pragma once

#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Somebody died: is the stage lost, or won? It ends once, and what follows is the matter of the StageFlow.
class EndStageSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Initialize() override;
    void Execute(Engine::Entities dead) override;
    void TearDown() override;

  private:
    bool IsWon();
    void Lose();
    void Win(Engine::Vec3 lastPlace);
    static void StartKeyEarnAnimation(Engine::Vec3 from);
};

// The same, asked in every pass and not only when somebody died.
using StageSystem = EndStageSystem;

}  // namespace ZazaVediv::Plonko
