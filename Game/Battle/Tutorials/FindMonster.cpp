/*
 * Scans the grid from its highest row down to row 0, each from lane 0 up, and returns the first
 * living enemy of the wanted kind. Without a pool, a grid or a match the result is an empty
 * entity.
 */
#include "Game/Battle/Tutorials/FindMonster.h"

#include "Game/Content/TutorialData.h"
#include "Game/Entities/Pools.h"

namespace ZazaVediv::Plonko {

static bool IsOfKind(Entity enemy, MonsterKind kind) {
    // Whoever carries the chest looks like one, and does nothing to the wall.
    if (enemy.carriesChest()) return kind == MonsterKind::chest;
    switch (kind) {
        case MonsterKind::strong: return enemy.enemy().data.type == "strong";
        case MonsterKind::shielded: return enemy.isShield();
        case MonsterKind::ranged: return enemy.isRanged();
        case MonsterKind::attacking: return enemy.isEnemyWarning();
        // Taller than one cell counts as a boss. Such an enemy also answers to the plain attacking
        // kind.
        case MonsterKind::attackingBoss: return enemy.isEnemyWarning() && enemy.enemy().data.size.height > 1;
        default: return false;
    }
}

Entity FindMonster(MonsterKind kind) {
    Pool* pool = Pools::sharedInstance().game.get();
    if (!pool || !pool->hasGrid()) return {};
    const Size board = pool->grid().size;
    for (int row = board.height - 1; row >= 0; --row) {
        for (int lane = 0; lane < board.width; ++lane) {
            const Entity enemy = pool->grid().nodes.At(lane, row);
            // The enemy component is checked first, because IsOfKind reads its data.
            if (enemy.hasEnemy() && !enemy.isDead() && IsOfKind(enemy, kind)) return enemy;
        }
    }
    return {};
}

}  // namespace ZazaVediv::Plonko
