#pragma once

#include "Game/Entities/Pool.h"

// A battle is played in turns, and the unique GameStatus says whose turn it is. No step of the battle calls another
// one: each reacts when the turn comes to it, and passes it on.
namespace ZazaVediv::Plonko::Turn {

bool Is(Pool& pool, GameStatus status);

// Passes the turn on if the next status may follow the present one, and tells whether it did. So whoever comes late, or
// after the stage has ended, changes nothing.
bool GoTo(Pool& pool, GameStatus next);
// The same for what runs later: the status entity that it kept belongs to its own battle only.
bool GoTo(Entity battle, GameStatus next);

}  // namespace ZazaVediv::Plonko::Turn
