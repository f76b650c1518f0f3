#pragma once

#include <vector>

#include "Game/Entities/Pool.h"

// The board's cells and who stands on them: six lanes by ten rows, the enemies come in at row 0. An enemy covers a
// rectangle of cells, and its Node names them.
namespace ZazaVediv::Plonko::GridUtils {

inline constexpr Size kBoard{6, 10};

// The largest row that the enemy covers; the smallest number there is when it stands nowhere.
int GetBottomIndexY(Entity enemy);
// The cells of a rectangle, row by row.
std::vector<Index> GetIndices(Index origin, Size size);
// The middle of these cells in the world.
Engine::Vec3 GetWorldGridPosition(const std::vector<Index>& cells);

bool IsInBounds(Pool& pool, Index cell);
// Whether all cells are on the board and empty.
bool CanPlace(Pool& pool, Index origin, Size size);
// Does nothing where the enemy has no room.
void Place(Pool& pool, Entity enemy, Index origin, Size size);
// Takes the cells from whoever has them.
void ForcePlace(Pool& pool, Entity enemy, Index origin, Size size);
// Takes the enemy off the board and empties its cells; the second leaves alone what another enemy has taken since.
void Remove(Pool& pool, Entity enemy);
void RemoveSelf(Pool& pool, Entity enemy);

// All enemies within so many cells around that one, each once, row by row. Whoever stands in the middle is one of them.
std::vector<Entity> GetNeighbors(Pool& pool, Index origin, int reach);

// The enemy of a lane that is nearest to the wall, row 0 left aside, and the place of its cell at depth 0. Without one
// there is no entity, and the place is (0, 0).
Entity GetFirstEnemy(Pool& pool, int lane);
Engine::Vec3 GetFirstEnemyPosition(Pool& pool, int lane);
// The same question to the running battle; false when there is none.
bool IsLaneClear(int lane);

}  // namespace ZazaVediv::Plonko::GridUtils
