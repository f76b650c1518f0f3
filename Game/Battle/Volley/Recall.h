#pragma once

#include "Game/Entities/Pools.h"

// Ends an attack before its balls have come back by themselves.
namespace ZazaVediv::Plonko::Recall {

// The player wants it: orders every ball and hero back, which the next pass carries out.
void Request(Pools& pools);
// Takes one of them out of the game; who was in play already bursts.
void BringDown(Entity unit);

// All balls and heroes there are.
Engine::EntityList Units(Pool& pool);

}  // namespace ZazaVediv::Plonko::Recall
