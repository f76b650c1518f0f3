#pragma once

#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Slides the enemies to their new rows. One that ends on the last row hits the wall and dies; its damage, gold and
// experience count once for each cell that it covers. The one with the chest does no damage but leaves the key.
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
