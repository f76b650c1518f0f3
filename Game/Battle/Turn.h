#pragma once

#include <functional>

#include "Game/Entities/Pool.h"

// A battle is played in turns, and the unique GameStatus says whose turn it is. No step of the battle calls another
// one: each reacts when the turn comes to it, and passes it on.
namespace ZazaVediv::Plonko::Turn {

bool Is(Pool& pool, GameStatus status);
// Whether the stage is won or lost.
bool IsStageOver(Pool& pool);

// Passes the turn on if the next status may follow the present one, and tells whether it did. So whoever comes late, or
// after the stage has ended, changes nothing.
bool GoTo(Pool& pool, GameStatus next);

// Does something so many seconds later, unless this battle is gone by then. When the battle stands still, it waits.
void After(Pool& pool, float seconds, std::function<void()> action);

}  // namespace ZazaVediv::Plonko::Turn
