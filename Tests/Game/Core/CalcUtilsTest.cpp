/*
 * Checks the arithmetic of levels and stages against tables of inputs and expected results.
 */
#include "Game/Core/CalcUtils.h"

#include <gtest/gtest.h>

#include <vector>

using namespace ZazaVediv::Plonko;

TEST(CalcUtilsTest, ValuesGrowStepByStep) {
    using Steps = std::vector<Modifier>;
    struct Case {
        int base;
        Steps steps;
        std::vector<std::pair<int, int>> values;  // by level
    };
    // At each level above 1, the step with the highest start not above that level applies once to
    // the result of the level before. From 100, levels 2 to 4 add 10 each and give 130, then level
    // 5 doubles it to 260. Halves go to the even number (2.5 to 2, 3.5 to 4), and growth too large
    // for an int stops at its maximum.
    const Case cases[] = {
        {100, {{1, "add", 10}, {5, "multiply", 2}}, {{-3, 100}, {0, 100}, {1, 100}, {4, 130}, {5, 260}, {7, 1040}}},
        {10,
         {{1, "multiply", 1.5f}, {3, "add", 7}, {6, "multiply", 2}},
         {{1, 10}, {2, 15}, {3, 22}, {4, 29}, {5, 36}, {6, 72}, {7, 144}, {8, 288}}},
        {5, {{1, "multiply", 0.5f}}, {{2, 2}}},
        {7, {{1, "multiply", 0.5f}}, {{2, 4}}},
        {100, {{1, "multiply", 10}}, {{1000, std::numeric_limits<int>::max()}}},
    };
    for (const auto& [base, steps, values] : cases) {
        for (const auto& [level, value] : values) {
            EXPECT_EQ(CalcUtils::Calculate(base, steps, level), value) << base << " at level " << level;
        }
    }
    // Experience needs 64 bits, as 3,000,000,000 alone is beyond a 32-bit int.
    EXPECT_EQ(CalcUtils::CalculateExperience(3'000'000'000, Steps{{1, "multiply", 2}}, 2), 6'000'000'000);
}

TEST(CalcUtilsTest, RewardsRiseWithTheStage) {
    for (const auto& [stage, stars] : {std::pair{-1, 1}, {0, 1}, {19, 1}, {20, 2}, {59, 2}, {60, 3}, {200, 5}}) {
        EXPECT_EQ(CalcUtils::CalculateTP(stage), stars) << stage;
    }
    for (const auto& [stage, gold] : {std::pair{1, 224}, {5, 236}, {10, 252}}) {
        EXPECT_EQ(CalcUtils::GetGiftChestCoin(stage), gold) << stage;
    }
}
