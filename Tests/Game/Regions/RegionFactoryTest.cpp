/*
 * Checks the order in which a region map lays out its regions. Each test builds its maps through
 * Map, which fills in seed, stages per region and the list before InitializeFactory works on them.
 * The TestGame of the fixture holds the player whose stage decides where new regions come in.
 */
#include "Game/Regions/RegionFactory.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;

namespace {

struct RegionFactoryTest : testing::Test {
    RegionFactory Map(int seed, int regions, int newRegions = 0) const {
        RegionFactory map;
        map.mapSeed = seed;
        map.stagePerRegion = 10;
        for (int i = 0; i < regions + newRegions; ++i) {
            // The comparison picks the unlock option: Map(1, 6, 1) gives ids 0 to 5 the option 0
            // and id 6 the option 1.
            map.regions.push_back({.id = std::to_string(i), .regionUnlockOption = RegionUnlockOption(i >= regions)});
        }
        map.InitializeFactory();
        return map;
    }

    TestGame world;
};

}  // namespace

TEST_F(RegionFactoryTest, NoRegionComesBackAtOnce) {
    for (int seed = 1; seed < 30; ++seed) {
        RegionFactory map = Map(seed, 6), again = Map(seed, 6);
        std::vector<int> row;
        for (int i = 0; i < 60; ++i) {
            row.push_back(map.GetRegionForIndex(i));
            EXPECT_EQ(again.GetRegionForIndex(i), row.back());
        }
        EXPECT_TRUE(std::ranges::is_sorted(std::span(row).first(6)));
        for (size_t group = 0; group < 60; group += 6) {
            EXPECT_EQ(std::set<int>(row.begin() + group, row.begin() + group + 6).size(), 6);
            // The first three of a group must differ from the last two before it: row[6] to row[8]
            // from row[5] and row[4]. So at least two others stand between two visits to a region.
            for (size_t i = group; group > 0 && i < group + 3; ++i) {
                EXPECT_NE(row[i], row[group - 1]);
                EXPECT_NE(row[i], row[group - 2]);
            }
        }
    }
    RegionFactory map = Map(1, 6);
    // Stages count from 1 and ten share a region, so stage 10 is the last of index 0.
    EXPECT_EQ(map.GetRegionForStage(10), 0);
    EXPECT_EQ(map.GetRegionForStage(11), 1);
}

TEST_F(RegionFactoryTest, NewRegionsAppearAheadOfThePlayer) {
    world.game.player.stageLevel = 57;
    // This map is thrown away; what counts is that stage 57 is remembered and still holds for the
    // map built at stage 300.
    Map(1, 6, 1);
    world.game.player.stageLevel = 300;
    RegionFactory map = Map(1, 6, 1);
    EXPECT_EQ(map.regions[6].unlocksAtStage, 57);
    int first = 0;
    while (map.GetRegionForIndex(first) != 6) ++first;
    EXPECT_GE(first * 10, 57);
}

TEST_F(RegionFactoryTest, EvenTwoRegionsMakeAMap) {
    EXPECT_GE(Map(1, 2).GetRegionForIndex(500), 0);
    EXPECT_THROW(Map(1, 0), Engine::InvalidOperation);
}
