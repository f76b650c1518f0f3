#pragma once

#include "Game/Battle/Turn.h"
#include "Game/Battle/Volley/Recall.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

// The last ball or hero is gone: the attack is over.
class BallsTurnedSystem {
  public:
    explicit BallsTurnedSystem(Pool& pool) : _pool(pool) {}

    void Execute() {
        if (!Recall::Units(_pool).empty() || !Turn::GoTo(_pool, GameStatus::PLAYER_ATTACK_OVER)) return;
        if (!std::exchange(_didFirstAttackFinish, true)) TutorialController::context.AddTrigger("first_attack_over");
    }

  private:
    Pool& _pool;
    bool _didFirstAttackFinish = false;
};

}  // namespace ZazaVediv::Plonko
