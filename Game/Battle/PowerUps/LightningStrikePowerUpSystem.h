#pragma once

#include <vector>

#include "Game/Battle/Effects.h"
#include "Game/Entities/Pools.h"

namespace ZazaVediv::Plonko {

// Lightning from the commander's staff strikes all enemies, one after the other in any order.
class LightningStrikePowerUpSystem {
  public:
    explicit LightningStrikePowerUpSystem(Pools& pools) : _gamePool(*pools.game), _commonPool(*pools.common) {}

    void Execute();
    void TearDown() { _effects.Return(); }

  private:
    void Begin();
    void AnimateBigLightningStrike(Entity enemy);
    // Calls the step for the enemy whose turn it is; not for one that has died meanwhile.
    template <class Step>
    void ForEnemy(int index, Step step) const;

    Pool& _gamePool;
    Pool& _commonPool;
    bool _isAnimating = false;
    int _tick = 0;                 // passes since the cast, so a pause holds everything
    std::vector<Entity> _enemies;  // as they are struck
    Effects::Shown _effects;
};

}  // namespace ZazaVediv::Plonko
