#pragma once

#include <vector>

#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Lightning leaps from the enemy that the stormcaller hit to a neighbour, and from there to another one, each time with
// half the damage. It strikes nobody twice.
class StormcallerHeroSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities enemies) override;

  private:
    // No entity when all around have been struck.
    Entity GetRandomNeighbour(Entity enemy, const std::vector<Entity>& struck);
    static void Leap(Entity from, Entity to, float share);
};

}  // namespace ZazaVediv::Plonko
