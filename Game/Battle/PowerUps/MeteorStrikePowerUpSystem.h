#pragma once

#include "Game/Battle/BattleStep.h"

namespace Engine {
class SceneObject;
}

namespace ZazaVediv::Plonko {

// A meteor rises in every lane and crashes into the enemy that is next to the wall, or leaves the board at its top.
class MeteorStrikePowerUpSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override;

  private:
    void Begin();
    void CreateMeteorStrike();
    void LaunchMeteor(Entity enemy, Engine::SceneObject& meteor, Engine::Vec2 target);
    void FinishMeteorStrikeAnimation();
    static void PerformMeteorStrike(Entity enemy);

    bool _isAnimating = false;
    int _tick = 0;     // passes since the cast, so a pause holds its end
    int _flying = 0;   // meteors that have not ended yet
    int _lastEnd = 0;  // when the last of them did
};

}  // namespace ZazaVediv::Plonko
