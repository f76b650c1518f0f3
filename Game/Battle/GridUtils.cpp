/*
 * Keeps the board in two records that must agree: the grid holds an entity for each cell, and the
 * enemy's Node holds its origin and its cells. ForcePlace writes both and TakeOff clears both.
 * ForcePlace does not free the cells that the enemy held before, so an enemy that moves has to be
 * taken off first. The searches read the grid alone.
 */
#include "Game/Battle/GridUtils.h"

#include <algorithm>
#include <limits>

#include "Game/Battle/Constants.h"
#include "Game/Entities/Pools.h"

namespace ZazaVediv::Plonko::GridUtils {
namespace {

constexpr float kCellSize = 2.03f;
constexpr Engine::Vec3 kFirstCell{-5.063f, 10.53f, Constants::ENEMY_Z};

// Rows run downwards, so y is subtracted: cell (2, 3) lies at x = -5.063 + 4.06 = -1.003 and y =
// 10.53 - 6.09 = 4.44.
Engine::Vec3 PositionOf(Index cell) {
    return kFirstCell + Engine::Vec3(kCellSize * static_cast<float>(cell.x), -kCellSize * static_cast<float>(cell.y));
}

// The cell next to the wall on which somebody stands; row 0 when there is none.
Index FirstTaken(Pool& pool, int lane) {
    GridComponent& grid = pool.grid();
    // Starts at the bottom row, 9 on a board of ten, and climbs. It stops at row 0 without looking
    // at it, which is why the callers take y > 0 for a find. The lane must be on the board.
    Index cell{lane, grid.size.height - 1};
    while (cell.y > 0 && !grid.nodes.At(cell)) --cell.y;
    return cell;
}

void TakeOff(Pool& pool, Entity enemy, bool evenFromOthers) {
    NodeComponent& node = enemy.node();
    for (const Index cell : node.indices) {
        Entity& holder = pool.grid().nodes.At(cell);
        // With evenFromOthers false, a cell that ForcePlace has since given to another enemy keeps
        // its new holder.
        if (evenFromOthers || holder == enemy) holder = {};
    }
    node.origin = {-1, -1};
    // Cleared after the loop, which needs the cells. A second call finds none and frees nothing.
    node.indices.clear();
}

}  // namespace

int GetBottomIndexY(Entity enemy) {
    int bottom = std::numeric_limits<int>::min();
    for (const Index cell : enemy.node().indices) bottom = std::max(bottom, cell.y);
    return bottom;
}

// Origin (1, 2) with a size of 2 by 2 gives (1, 2), (2, 2), (1, 3), (2, 3). The cells may lie off
// the board, as nothing is checked here.
std::vector<Index> GetIndices(Index origin, Size size) {
    std::vector<Index> cells;
    for (int y = 0; y < size.height; ++y) {
        for (int x = 0; x < size.width; ++x) cells.push_back({origin.x + x, origin.y + y});
    }
    return cells;
}

Engine::Vec3 GetWorldGridPosition(const std::vector<Index>& cells) {
    Engine::Vec3 sum;
    for (const Index cell : cells) sum = sum + PositionOf(cell);
    // The list must not be empty, as its size is the divisor.
    return sum / static_cast<float>(cells.size());
}

bool IsInBounds(Pool& pool, Index cell) {
    const Size size = pool.grid().size;
    return 0 <= cell.x && cell.x < size.width && 0 <= cell.y && cell.y < size.height;
}

bool CanPlace(Pool& pool, Index origin, Size size) {
    // The bounds are asked first, so that the grid is read only at cells it has. An enemy's own
    // cells count as taken too.
    return std::ranges::all_of(GetIndices(origin, size),
                               [&](Index cell) { return IsInBounds(pool, cell) && !pool.grid().nodes.At(cell); });
}

void Place(Pool& pool, Entity enemy, Index origin, Size size) {
    if (CanPlace(pool, origin, size)) ForcePlace(pool, enemy, origin, size);
}

void ForcePlace(Pool& pool, Entity enemy, Index origin, Size size) {
    NodeComponent& node = enemy.node();
    node.origin = origin;
    node.indices = GetIndices(origin, size);
    for (const Index cell : node.indices) pool.grid().nodes.At(cell) = enemy;
}

void Remove(Pool& pool, Entity enemy) { TakeOff(pool, enemy, true); }
void RemoveSelf(Pool& pool, Entity enemy) { TakeOff(pool, enemy, false); }

std::vector<Entity> GetNeighbors(Pool& pool, Index origin, int reach) {
    std::vector<Entity> neighbors;
    for (int y = origin.y - reach; y <= origin.y + reach; ++y) {
        for (int x = origin.x - reach; x <= origin.x + reach; ++x) {
            if (!IsInBounds(pool, {x, y})) continue;
            const Entity enemy = pool.grid().nodes.At(x, y);
            // A large enemy holds several cells, hence the search for it in the list. Reach 1
            // around (0, 4) looks at columns 0 and 1 of rows 3 to 5, as column -1 is off the
            // board.
            if (enemy && std::ranges::find(neighbors, enemy) == neighbors.end()) neighbors.push_back(enemy);
        }
    }
    return neighbors;
}

Entity GetFirstEnemy(Pool& pool, int lane) {
    const Index cell = FirstTaken(pool, lane);
    return cell.y > 0 ? pool.grid().nodes.At(cell) : Entity();
}

Engine::Vec3 GetFirstEnemyPosition(Pool& pool, int lane) {
    const Index cell = FirstTaken(pool, lane);
    return cell.y > 0 ? Engine::Vec3(PositionOf(cell).XY()) : Engine::Vec3();
}

bool IsLaneClear(int lane) {
    Pool* pool = Pools::sharedInstance().game.get();
    return pool && !GetFirstEnemy(*pool, lane);
}

}  // namespace ZazaVediv::Plonko::GridUtils
