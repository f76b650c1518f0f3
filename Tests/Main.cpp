/*
 * Runs the chosen tests in two stages: those of the suites in SuitesApart() first, each in a
 * forked child, then the rest together in this process. Both stages end in Run, which overwrites
 * the global filter flag; a child changes just its own copy. A run exits with 0 when everything
 * passed and with 1 otherwise, an unknown suite name with 2.
 */
#include <fnmatch.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <sstream>
#include <string>

#include "Tests/Support/ProcessEach.h"

namespace {

int Run(const std::string& filter) {
    GTEST_FLAG_SET(filter, filter);
    return RUN_ALL_TESTS();
}

bool PassesApart(const std::string& test) {
    // What is still buffered would be copied into the child and printed a second time when its
    // exit flushes.
    std::fflush(nullptr);
    const pid_t process = fork();
    if (process == 0) std::exit(Run(test));
    int status = 0;
    waitpid(process, &status, 0);
    if (WIFSIGNALED(status)) std::printf("%s was ended by signal %d.\n", test.c_str(), WTERMSIG(status));
    return status == 0;
}

bool Matches(const std::string& test, const std::string& patterns) {
    std::istringstream list(patterns);
    for (std::string pattern; std::getline(list, pattern, ':');) {
        if (fnmatch(pattern.c_str(), test.c_str(), 0) == 0) return true;
    }
    return false;
}

// Runs what GoogleTest's filter names: patterns, and behind a minus those of the tests to leave out. The tests of a
// PROCESS_EACH come first, each apart.
bool RunChosen(const std::string& filter) {
    // "A.*-A.b:A.c" is split into "A.*" and "A.b:A.c"; "-A.b" wants "*". Without a minus,
    // substr(0, npos) keeps the whole filter.
    const size_t minus = filter.find('-');
    const std::string wanted = minus == 0 ? "*" : filter.substr(0, minus);
    std::string unwanted = minus == std::string::npos ? "" : filter.substr(minus + 1);

    bool isWell = true;
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    for (int i = 0; i < all.total_test_suite_count(); ++i) {
        const testing::TestSuite& suite = *all.GetTestSuite(i);
        const std::string name = suite.name();
        // In "Prefix/Suite" the part behind the slash counts. Without a slash, npos + 1 wraps to 0
        // and the whole name is compared.
        if (!SuitesApart().contains(name.substr(name.rfind('/') + 1))) continue;
        for (int j = 0; j < suite.total_test_count(); ++j) {
            const std::string test = name + "." + suite.GetTestInfo(j)->name();
            // PassesApart stands before isWell, so an earlier failure does not keep later tests
            // from running.
            if (Matches(test, wanted) && !Matches(test, unwanted)) isWell = PassesApart(test) && isWell;
        }
        // Leaves the suite out of the shared run below, where its tests would otherwise run again.
        unwanted += ":" + name + ".*";
    }
    return Run(wanted + "-" + unwanted) == 0 && isWell;
}

bool IsSuite(const std::string& name) {
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    for (int i = 0; i < all.total_test_suite_count(); ++i) {
        if (all.GetTestSuite(i)->name() == name) return true;
    }
    return false;
}

}  // namespace

// The main function of every test program. Runs the suite that its argument names, or takes the usual options of
// GoogleTest.
int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    setenv("SDL_AUDIODRIVER", "dummy", 0);  // nobody listens
    if (GTEST_FLAG_GET(list_tests)) return RUN_ALL_TESTS();
    if (count < 2) return RunChosen(GTEST_FLAG_GET(filter)) ? 0 : 1;
    if (IsSuite(arguments[1])) return RunChosen(std::string(arguments[1]) + ".*") ? 0 : 1;
    std::fprintf(stderr, "There is no suite %s.\n", arguments[1]);
    return 2;
}
