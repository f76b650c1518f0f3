#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Stage/GridTypes.h"

// What the special kinds do with each move of the enemies.
namespace ZazaVediv::Plonko {

// A djinn walks only onto the board and from the row before the wall into the wall; in between it has no speed and
// jumps to the foremost standard enemies. It hits the wall only together with one of those: otherwise this removes its
// speed, and it jumps again.
struct DjinnRemoveSpeedSystem : BattleStep {
    using BattleStep::BattleStep;
    void Execute(Engine::Entities) override;
};

// And this lets them jump, once the others have moved.
class DjinnTeleportSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;
    void Execute(Engine::Entities) override;

  private:
    void Teleport(Entity djinn);
    // The next row with a free place, from there on towards the wall or away from it; false when there is none.
    bool SeekSpotFor(Entity djinn, int startFrom, Size size, bool towardsWall);
    void Move(Entity djinn);
};

// A ghost can be hit in every second turn.
struct GhostEnemySystem : BattleStep {
    using BattleStep::BattleStep;
    void Execute(Engine::Entities) override;
};

struct NinjaEnemySystem : BattleStep {
    using BattleStep::BattleStep;
    void Execute(Engine::Entities) override;
};

struct RegeneratorEnemySystem : BattleStep {
    using BattleStep::BattleStep;
    void Execute(Engine::Entities) override;
};

}  // namespace ZazaVediv::Plonko
