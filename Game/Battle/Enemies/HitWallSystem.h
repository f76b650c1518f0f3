#pragma once

#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Lets the enemies slide to their new rows. Who ends on the last one hits the wall with each of the cells that it
// covers, is paid for as many times, and is gone; the one with the chest leaves the player the key instead.
class HitWallSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override;

  private:
    struct Slide {
        Entity enemy;
        Engine::Vec3 place;  // where it ends
        bool entered;        // the enemy has just come onto the board
    };
    void Begin(const Slide& slide);
    static void End(Pool& pool, const Slide& slide);
    static void HitWall(Pool& pool, const Slide& slide);
};

}  // namespace ZazaVediv::Plonko
