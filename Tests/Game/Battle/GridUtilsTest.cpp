/*
 * Places enemies by hand on an empty board and checks which cells they take, who stands near whom
 * and who is nearest the wall. The fixture builds fresh pools and a grid for each test, and Put
 * goes through the same Place call as the checks. Rows count downwards from 0 at the top, so a
 * higher y is nearer the wall.
 */
#include "Game/Battle/GridUtils.h"

#include <gtest/gtest.h>

#include "Game/Entities/Pools.h"

using namespace ZazaVediv::Plonko;
using Indices = std::vector<Index>;

class GridUtilsTest : public testing::Test {
  protected:
    GridUtilsTest() { pool.CreateEntity().AddGrid(GridUtils::kBoard, GridNodes(GridUtils::kBoard)); }
    Entity Put(Index place, Size size = {1, 1}) {
        const Entity enemy = pool.CreateEntity().AddNode({-1, -1}, {});
        GridUtils::Place(pool, enemy, place, size);
        return enemy;
    }

    // The comma makes SetAllPools run before the game pool is read. As a member initializer this
    // comes before the constructor's body, which already needs the pool for the grid.
    Pool& pool = (Pools::sharedInstance().SetAllPools(), *Pools::sharedInstance().game);
};

TEST_F(GridUtilsTest, EnemiesCoverTheirCells) {
    const Entity boss = Put({4, 0}, {2, 2});
    EXPECT_EQ(boss.node().indices, (Indices{{4, 0}, {5, 0}, {4, 1}, {5, 1}}));
    EXPECT_EQ(GridUtils::GetBottomIndexY(boss), 1);
    const Engine::Vec3 place = GridUtils::GetWorldGridPosition(boss.node().indices);
    EXPECT_NEAR(place.x, 4.072, 1e-4);
    EXPECT_NEAR(place.y, 9.515, 1e-4);
    EXPECT_EQ(place.z, 15);

    // Taken, and not on the board.
    EXPECT_EQ(Put({5, 1}).node().origin, (Index{-1, -1}));
    // Two cells from column 5 would need column 6, beyond the edge, while from column 4 they end
    // at 5.
    EXPECT_FALSE(GridUtils::CanPlace(pool, {5, 4}, {2, 1}));
    EXPECT_TRUE(GridUtils::CanPlace(pool, {4, 4}, {2, 1}));
}

TEST_F(GridUtilsTest, LeavingTheBoard) {
    const Entity first = Put({2, 3}), second = Put({0, 0});
    GridUtils::ForcePlace(pool, second, {2, 3}, {1, 1});
    // The cell belongs to second by now, so removing first may clear only cells that still hold
    // first.
    GridUtils::RemoveSelf(pool, first);
    EXPECT_EQ(pool.grid().nodes.At(2, 3), second);
    EXPECT_EQ(first.node().origin, (Index{-1, -1}));
    GridUtils::Remove(pool, second);
    EXPECT_FALSE(pool.grid().nodes.At(2, 3));
}

TEST_F(GridUtilsTest, NeighboursAndWhoIsNextToTheWall) {
    const Entity corner = Put({0, 0}), boss = Put({1, 0}, {2, 2}), far = Put({0, 2});
    EXPECT_EQ(GridUtils::GetNeighbors(pool, {0, 0}, 1), (std::vector{corner, boss}));
    // The boss touches the searched square with two cells, {1, 0} and {1, 1}, but is listed once.
    EXPECT_EQ(GridUtils::GetNeighbors(pool, {0, 1}, 1), (std::vector{corner, boss, far}));

    EXPECT_EQ(GridUtils::GetFirstEnemy(pool, 0), far);
    EXPECT_NEAR(GridUtils::GetFirstEnemyPosition(pool, 0).y, 6.47, 1e-4);
    // The top row does not count.
    GridUtils::Remove(pool, far);
    EXPECT_FALSE(GridUtils::GetFirstEnemy(pool, 0));
    EXPECT_EQ(GridUtils::GetFirstEnemyPosition(pool, 0), Engine::Vec3());
    EXPECT_TRUE(GridUtils::IsLaneClear(0));
    // The boss reaches down to row 1 in lane 2, whereas lane 0 has just the corner enemy in row 0.
    EXPECT_FALSE(GridUtils::IsLaneClear(2));
}
