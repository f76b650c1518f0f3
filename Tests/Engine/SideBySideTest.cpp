#include "Engine/Core/SideBySide.h"

#include <gtest/gtest.h>

#include <numeric>
#include <vector>

TEST(SideBySideTest, DoesAllOfTheWorkOnceBeforeItReturns) {
    for (int round = 0; round < 2000; ++round) {
        std::vector<int> done(round % 40);
        Engine::SideBySide(static_cast<int>(done.size()), [&](int i) { done[i] += i; });
        std::vector<int> expected(done.size());
        std::iota(expected.begin(), expected.end(), 0);
        ASSERT_EQ(done, expected);
    }
}
