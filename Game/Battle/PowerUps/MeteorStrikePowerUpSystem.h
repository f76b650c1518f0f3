#pragma once

#include "Game/Entities/Pools.h"

namespace Engine {
class SceneObject;
}

namespace ZazaVediv::Plonko {

// A meteor rises in every lane and crashes into the enemy that is next to the wall, or leaves the board at its top.
class MeteorStrikePowerUpSystem {
  public:
    explicit MeteorStrikePowerUpSystem(Pools& pools) : _gamePool(*pools.game), _commonPool(*pools.common) {}

    void Execute();

  private:
    void Begin();
    void CreateMeteorStrike();
    void LaunchMeteor(Entity enemy, Engine::SceneObject& meteor, Engine::Vec2 target);
    void FinishMeteorStrikeAnimation();
    static void PerformMeteorStrike(Entity enemy);

    Pool& _gamePool;
    Pool& _commonPool;
    bool _isAnimating = false;
    int _tick = 0;     // passes since the cast, so a pause holds its end
    int _flying = 0;   // meteors that have not ended yet
    int _lastEnd = 0;  // when the last of them did
};

}  // namespace ZazaVediv::Plonko
