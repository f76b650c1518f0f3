#pragma once

#include <string>

#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// One enemy of that type less on the board.
inline void DecreaseEnemyCount(Pool& pool, const std::string& type) {
    if (!pool.hasEnemyCount()) pool.SetEnemyCount({});
    int& count = pool.enemyCount().map[type];
    if (count > 0) --count;
}

}  // namespace ZazaVediv::Plonko
