#pragma once

#include <vector>

#include "Engine/Entities/System.h"
#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// Lightning leaps from whom the stormcaller has hit to a neighbour, and on to one of his, each time with half the
// damage. It strikes nobody twice.
class StormcallerHeroSystem {
  public:
    explicit StormcallerHeroSystem(Pool& pool) : _pool(pool) {}

    void Execute(Engine::Entities enemies);

  private:
    // No entity when all around have been struck.
    Entity GetRandomNeighbour(Entity enemy, const std::vector<Entity>& struck);
    static void Leap(Entity from, Entity to, float share);

    Pool& _pool;
};

}  // namespace ZazaVediv::Plonko
