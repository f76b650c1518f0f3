#pragma once

#include <vector>

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Effects.h"

namespace ZazaVediv::Plonko {

// Lightning from the commander's staff strikes all enemies, one after the other in any order.
class LightningStrikePowerUpSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override;
    void TearDown() override { _effects.Return(); }

  private:
    void Begin();
    void AnimateBigLightningStrike(Entity enemy);
    // Calls the step for the enemy whose turn it is; not for one that has died meanwhile.
    template <class Step>
    void ForEnemy(int index, Step step) const;

    bool _isAnimating = false;
    int _tick = 0;                 // passes since the cast, so a pause holds everything
    std::vector<Entity> _enemies;  // as they are struck
    Effects::Shown _effects;
};

}  // namespace ZazaVediv::Plonko
