#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Volley/Recall.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

// The last ball or hero is gone: the attack is over.
class BallsTurnedSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        if (!Recall::Units(pool).empty() || !Turn::GoTo(pool, GameStatus::PLAYER_ATTACK_OVER)) return;
        if (!std::exchange(_didFirstAttackFinish, true)) TutorialController::context.AddTrigger("first_attack_over");
    }

  private:
    bool _didFirstAttackFinish = false;
};

}  // namespace ZazaVediv::Plonko
