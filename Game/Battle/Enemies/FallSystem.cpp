/*
 * Moves the enemies on the grid alone; their views stay behind until HitWallSystem slides them
 * after. The two marks set here steer the steps that follow: HitWallSystem reads the hit,
 * EnemyWarningSystem the warning.
 */
#include "Game/Battle/Enemies/FallSystem.h"

#include <algorithm>

#include "Game/Battle/GridUtils.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"

namespace ZazaVediv::Plonko {

void FallSystem::Execute(Engine::Entities) {
    GameServices::GetAudioService().PlayEffect("enemyenter");
    // From the wall upwards, so that nobody runs into those before him.
    const Size board = pool.grid().size;
    for (int row = board.height - 1; row >= 0; --row) {
        for (int lane = 0; lane < board.width; ++lane) {
            const Entity enemy = pool.grid().nodes.At(lane, row);
            const bool isMoving = enemy.hasNode() && enemy.hasEnemy() && enemy.hasSpeed();
            // A large enemy fills several cells, so it is moved just once, at its origin.
            if (isMoving && enemy.node().origin == Index{lane, row}) Move(enemy);
        }
    }
}

void FallSystem::Move(Entity enemy) {
    const int lastRow = pool.grid().size.height - 1;
    const int speed = enemy.speed().value;
    const Size size = enemy.enemy().data.size;
    Index place = enemy.node().origin;
    // The origin is the top row, and the lowest cell stops at the last row. With 10 rows, an enemy
    // 2 high at row 7 with speed 3 stops at 8 and covers 8 and 9.
    place.y = std::min(place.y + (place.y == 0 ? 1 : speed), lastRow + 1 - size.height);
    GridUtils::Remove(pool, enemy);
    GridUtils::ForcePlace(pool, enemy, place, size);

    const int bottom = GridUtils::GetBottomIndexY(enemy);
    enemy.IsEnemyWarning(bottom >= lastRow - speed).IsHitWall(bottom == lastRow);
}

}  // namespace ZazaVediv::Plonko
