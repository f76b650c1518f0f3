#pragma once

#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

enum class MonsterKind;

// The monster on the board that a tutorial speaks of, the nearest to the wall if there are several. There may be none,
// and no battle.
Entity FindMonster(MonsterKind kind);

}  // namespace ZazaVediv::Plonko
