#pragma once

#include <string>

#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// The enemies of that type on the board are one more, or one less; whoever carries the chest isn't counted.
inline void IncreaseEnemyCount(Pool& pool, const std::string& type) {
    if (!pool.hasEnemyCount()) pool.SetEnemyCount({});
    ++pool.enemyCount().map[type];
}
inline void DecreaseEnemyCount(Pool& pool, const std::string& type) {
    if (!pool.hasEnemyCount()) pool.SetEnemyCount({});
    int& count = pool.enemyCount().map[type];
    if (count > 0) --count;
}

}  // namespace ZazaVediv::Plonko
