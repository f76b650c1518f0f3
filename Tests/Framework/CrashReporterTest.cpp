#include "Framework/Services/CrashReporter/CrashReporterService.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Framework/Services/User/UserService.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace ZazaVediv::Framework;

namespace {

ICrashReporterService& Boot() {
    ServiceLocator::Instance().Destroy();
    ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                .Add<IPersistencyService>(std::make_shared<PersistencyService>())
                                                .Add<IUserService>(std::make_shared<UserService>())
                                                .Add<ICrashReporterService>(std::make_shared<CrashReporterService>()));
    return ServiceLocator::Instance().GetService<ICrashReporterService>();
}

int Overflow(int depth) {
    if (depth < 0) return 0;
    volatile int room[1000];
    room[depth % 1000] = depth;
    return Overflow(depth + 1) + room[depth % 1000];
}

}  // namespace

TEST(CrashReporterTest, ACrashIsToldAtTheNextStart) {
    const struct {
        void (*crash)();
        int signal;
        const char* name;
    } cases[] = {
        {[] { *static_cast<volatile int*>(reinterpret_cast<void*>(8)) = 1; }, SIGSEGV, "signal 11 (SIGSEGV)"},
        {[] { Overflow(1); }, SIGSEGV, "signal 11 (SIGSEGV)"},
        {[] { std::abort(); }, SIGABRT, "signal 6 (SIGABRT)"},
        {[] { raise(SIGFPE); }, SIGFPE, "signal 8 (SIGFPE)"},
    };
    const TemporaryFolder folder;
    Engine::Folders::KeepAllIn(folder.Path());
    for (const auto& each : cases) {
        const pid_t child = fork();
        if (child == 0) {
            const LogWatch log;
            // As in a program without sanitisers, which would take the crash for themselves.
            for (const int number : {SIGSEGV, SIGABRT, SIGFPE}) std::signal(number, SIG_DFL);
            ICrashReporterService& reporter = Boot();
            reporter.AddMetadata("stage", {{"stage", "12"}});
            for (int i = 0; i < 60; ++i) reporter.RecordLog("step " + std::to_string(i));
            Engine::Log::Plain("the last word");
            each.crash();
            _exit(0);
        }
        int status = 0;
        waitpid(child, &status, 0);
        EXPECT_TRUE(WIFSIGNALED(status)) << each.name;
        EXPECT_EQ(WTERMSIG(status), each.signal);

        const std::string report = Engine::ReadFile(folder / "crash_report").value_or("");
        for (const char* part : {each.name, " 1.0.0, build ", "user: ", "stage: 12", "step 59\nthe last word\n", "["}) {
            EXPECT_NE(report.find(part), report.npos) << part << " is missing in:\n" << report;
        }
        EXPECT_EQ(report.find("step 10\n"), report.npos);
    }
    const LogWatch log;
    Boot();
    EXPECT_TRUE(log.Contains("signal 8 (SIGFPE)"));
    Boot();
    EXPECT_EQ(log.Count(Engine::Log::Channel::Error), 1);

    // The player has his data deleted, and then it crashes once more.
    const pid_t child = fork();
    if (child == 0) {
        CrashReporterService::RemoveReports();
        std::abort();
    }
    waitpid(child, nullptr, 0);
    EXPECT_TRUE(std::filesystem::is_empty(folder.Path()));
}
