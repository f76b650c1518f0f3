/*
 * Checks that SideBySide has done its work once for the given indices when it returns, and that it
 * and FileWithReserve manage when no thread can be started.
 */
#include "Engine/Core/SideBySide.h"

#include <gtest/gtest.h>
#include <pthread.h>

#include <numeric>
#include <vector>

#include "Engine/Files/FileWithReserve.h"
#include "Tests/Support/TemporaryFolder.h"

TEST(SideBySideTest, DoesAllOfTheWorkOnceBeforeItReturns) {
    for (int round = 0; round < 2000; ++round) {
        // Sizes run from 0 to 39, so empty work is covered too.
        std::vector<int> done(round % 40);
        Engine::SideBySide(static_cast<int>(done.size()), [&](int i) { done[i] += i; });
        std::vector<int> expected(done.size());
        std::iota(expected.begin(), expected.end(), 0);
        ASSERT_EQ(done, expected);
    }
}

TEST(WithoutThreadsTest, WorkIsDoneAndFilesHaveTheirCopyAllTheSame) {
    pthread_attr_t attributes;
    pthread_attr_init(&attributes);
    pthread_attr_setstacksize(&attributes, size_t{1} << 46);  // more than there is
    ASSERT_EQ(pthread_setattr_default_np(&attributes), 0);
    int sum = 0;
    // Adding without a lock is possible because no second thread can start here: 0 + 1 + 2 + 3 + 4
    // = 10.
    Engine::SideBySide(5, [&](int i) { sum += i; });
    EXPECT_EQ(sum, 10);

    const TemporaryFolder folder;
    Engine::FileWithReserve file(folder / "record");
    EXPECT_TRUE(file.Write("gold 10"));
    EXPECT_EQ(Engine::ReadFile(folder / "record.reserve"), Engine::ReadFile(folder / "record"));
}
