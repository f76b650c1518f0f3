#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <string>

#include "Tests/Support/ProcessEach.h"

namespace {

int Run(const std::string& tests) {
    GTEST_FLAG_SET(filter, tests);
    return RUN_ALL_TESTS();
}

bool PassesApart(const std::string& test) {
    std::fflush(nullptr);
    const pid_t process = fork();
    if (process == 0) std::exit(Run(test));
    int status = 0;
    waitpid(process, &status, 0);
    if (WIFSIGNALED(status)) std::printf("%s was ended by signal %d.\n", test.c_str(), WTERMSIG(status));
    return status == 0;
}

int Run(const testing::TestSuite& suite) {
    const std::string name = suite.name();
    if (!SuitesApart().contains(name.substr(name.rfind('/') + 1))) return Run(name + ".*");
    bool isWell = true;
    for (int i = 0; i < suite.total_test_count(); ++i) {
        isWell = PassesApart(name + "." + suite.GetTestInfo(i)->name()) && isWell;
    }
    return isWell ? 0 : 1;
}

}  // namespace

// The main function of every test program. Runs the suite that its argument names, or takes the usual options of
// GoogleTest.
int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    if (count < 2) return RUN_ALL_TESTS();
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    for (int i = 0; i < all.total_test_suite_count(); ++i) {
        if (all.GetTestSuite(i)->name() == std::string(arguments[1])) return Run(*all.GetTestSuite(i));
    }
    std::fprintf(stderr, "There is no suite %s.\n", arguments[1]);
    return 2;
}
