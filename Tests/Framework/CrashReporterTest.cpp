/*
 * Kills forked child processes on purpose, reads the report each leaves in a temporary folder, and
 * starts the reporter again to see the report told in the log. Boot plays the next start of the
 * program: it clears the loop, the services and the context, so what a crash has to tell passes
 * from start to start through the folder. The service is ready only after the first frame that
 * follows Boot, which is why the tests run one. Further tests cover the checks of the
 * configuration, two adapters behind one service, the options that limit a report, and the consent
 * to tracking.
 */
#include "Framework/Services/CrashReporter/CrashReporterService.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/FirebaseApp.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/CrashReporter/CrashReporterBugsnagAdapter.h"
#include "Framework/Services/CrashReporter/CrashReporterFirebaseAdapter.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Framework/Services/User/UserService.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/PrivacyStub.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace ZazaVediv::Framework;

namespace {

using Options = std::shared_ptr<ICrashReporterAdapterOptions>;
using Bugsnag = CrashReporterBugsnagAdapterOptions;
using Firebase = CrashReporterFirebaseAdapterOptions;

// The null between the two options has to be passed over: the tests expect a quiet start with this
// list, and both adapters ready.
Options Both() {
    auto options = std::make_shared<CrashReporterMultiAdapterOptions>();
    options->adapterOptions = {std::make_shared<Bugsnag>("key"), nullptr, std::make_shared<Firebase>()};
    return options;
}

// The next start of the program. Without a reporter when the configuration is refused.
ICrashReporterService* Boot(AnyValue adapter = AdapterNames::Bugsnag,
                            Options options = std::make_shared<Bugsnag>("key")) {
    Engine::Loop::Reset();
    ServiceLocator::Instance().Destroy();
    // The context keeps the first value written to a key. Without this a second Boot in the same
    // process would still see the adapter and options of the first.
    Context::Destroy();
    ContextBuilder::Create()
        .BeginContext("ctx/crashreporterservice")
        .PutData("Adapter", std::move(adapter))
        .PutData("AdapterOptions", std::move(options));
    ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                .Add<IPersistencyService>(std::make_shared<PersistencyService>())
                                                .Add<IUserService>(std::make_shared<UserService>())
                                                .Add<IHBRLCoreComplianceService>(std::make_shared<PrivacyStub>())
                                                .Add<ICrashReporterService>(std::make_shared<CrashReporterService>()));
    if (!ServiceLocator::Instance().HasService<ICrashReporterService>()) return nullptr;
    return &ServiceLocator::Instance().GetService<ICrashReporterService>();
}

// Uses up the stack. Each call holds an array of 1000 ints, about 4000 bytes, and reads it again
// after the inner call, so the frames can't be folded into a loop. With a stack of 8 MB that is
// over after some 2000 calls, long before depth could turn negative.
int Overflow(int depth) {
    if (depth < 0) return 0;
    volatile int room[1000];
    room[depth % 1000] = depth;
    return Overflow(depth + 1) + room[depth % 1000];
}

}  // namespace

TEST(CrashReporterTest, ACrashIsToldAtTheNextStart) {
    // The rows differ in what the handler finds: a write to address 8, an exhausted stack, an
    // abort and a raised signal. After an overflow a handler can run only on an alternate signal
    // stack, so that row needs its own check although the signal is the same.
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
        // The crash happens in a child, so that the test itself lives on. Only the files in the
        // folder and the exit status come back to the parent.
        const pid_t child = fork();
        if (child == 0) {
            const LogWatch log;
            // As in a program without sanitisers, which would take the crash for themselves.
            for (const int number : {SIGSEGV, SIGABRT, SIGFPE}) std::signal(number, SIG_DFL);
            ICrashReporterService& reporter = *Boot();
            // Logged before the frame that makes the service ready. The parent expects not to find
            // it in the report.
            reporter.RecordLog("before the first session");
            Engine::Loop::RunFrame(false);
            reporter.AddMetadata("stage", {{"stage", "12"}});
            reporter.AddMetadata("gold", [] { return "7"; });
            reporter.AddMetadata("gems", [] { return "8"; });
            Engine::Loop::RunFrame(false);
            // The gems were there for a whole frame, so the removal has to reach whatever the
            // crash will write, not only the list of callbacks.
            reporter.RemoveMetadata("gems");
            // More entries than a report keeps: step 59 must be in it, while step 9 must have been
            // pushed out.
            for (int i = 0; i < 60; ++i) reporter.RecordLog("step " + std::to_string(i));
            Engine::Log::Plain("the last word");
            each.crash();
            // Reached only if the crash didn't end the process. The child must not go on with the
            // parent's tests, and a normal exit makes the check of WIFSIGNALED fail.
            _exit(0);
        }
        int status = 0;
        waitpid(child, &status, 0);
        EXPECT_TRUE(WIFSIGNALED(status)) << each.name;
        EXPECT_EQ(WTERMSIG(status), each.signal);

        const std::string report = Engine::ReadFile(folder / "crash_report").value_or("");
        for (const char* part :
             {each.name, " 1.0.0, build ", "user: ", "stage: 12", "gold: 7", "step 59\nthe last word\n", "["}) {
            EXPECT_NE(report.find(part), report.npos) << part << " is missing in:\n" << report;
        }
        EXPECT_EQ(report.find("step 9\n"), report.npos);
        EXPECT_EQ(report.find("gems"), report.npos);
        EXPECT_EQ(report.find("before the first session"), report.npos);
    }
    // The next one comes before the player has answered the first question.
    const pid_t early = fork();
    if (early == 0) {
        CrashReporterService::WriteReports();
        std::abort();
    }
    waitpid(early, nullptr, 0);
    const LogWatch log;
    Boot();
    // No start has followed the SIGFPE of the last row, so its report was still untold when the
    // early child aborted. Both signals must show up, which means that a new crash may not
    // overwrite a report that waits.
    EXPECT_TRUE(log.Contains("signal 8 (SIGFPE)"));
    EXPECT_TRUE(log.Contains("signal 6 (SIGABRT)"));
    Boot();
    // One error over both starts: the first tells what had happened, the second finds nothing left
    // to tell.
    EXPECT_EQ(log.Count(Engine::Log::Channel::Error), 1);

    // The player has his data deleted, and then it crashes once more.
    const pid_t child = fork();
    if (child == 0) {
        // The child inherits the booted reporter through the fork and aborts after the removal. An
        // empty folder therefore shows two things: the old reports are gone, and this crash wrote
        // no new one.
        CrashReporterService::RemoveReports();
        std::abort();
    }
    waitpid(child, nullptr, 0);
    EXPECT_TRUE(std::filesystem::is_empty(folder.Path()));
}

TEST(CrashReporterTest, TheConfigurationIsChecked) {
    const TemporaryFolder folder;
    Engine::Folders::KeepAllIn(folder.Path());
    const std::string section = "Problem on context parameters : [ctx/crashreporterservice]: ";
    // An empty reason stands for a quiet start with a ready service. A reason that begins with
    // "Problem" comes from the check of the context, and the service isn't registered at all. The
    // last row lies between: 3 has the right type and passes that check, so the service exists,
    // but it has no adapter and doesn't become ready. The plain 0 is an int, not an AdapterNames,
    // and is refused for its type.
    const struct {
        AnyValue adapter;
        Options options;
        std::string reason;
    } cases[] = {
        {AdapterNames::Bugsnag, std::make_shared<Bugsnag>("key"), ""},
        {AdapterNames::Firebase, std::make_shared<Firebase>(), ""},
        {AdapterNames::MultiAdapter, Both(), ""},
        {0, std::make_shared<Bugsnag>("key"), section + "Invalid:Adapter,"},
        {AdapterNames::Bugsnag, nullptr, section + "Invalid:AdapterOptions,"},
        {AdapterNames::Bugsnag, std::make_shared<Bugsnag>(""),
         section + "'ApiKey' option is mandatory for CrashReporter library. Please check the initialization "
                   "parameters.:AdapterOptions,"},
        {AdapterNames::Firebase, std::make_shared<Bugsnag>("key"),
         section + "Value should be either or inherited from CrashReporterFirebaseAdapterOptions:AdapterOptions,"},
        {static_cast<AdapterNames>(3), std::make_shared<Bugsnag>("key"), "Unsupported Crash Reporter adapter."},
    };
    for (const auto& each : cases) {
        const LogWatch log;
        const ICrashReporterService* reporter = Boot(each.adapter, each.options);
        EXPECT_EQ(reporter != nullptr, !each.reason.starts_with("Problem")) << each.reason;
        EXPECT_EQ(log.lines.empty(), each.reason.empty()) << each.reason;
        EXPECT_EQ(log.Contains(each.reason), !each.reason.empty()) << each.reason;
        Engine::Loop::RunFrame(false);
        EXPECT_EQ(reporter && reporter->IsInitialized(), each.reason.empty()) << each.reason;
    }
}

TEST(CrashReporterTest, SeveralAdaptersHearTheSame) {
    const TemporaryFolder folder;
    Engine::Folders::KeepAllIn(folder.Path());
    const LogWatch log;
    ICrashReporterService& reporter = *Boot(AdapterNames::MultiAdapter, Both());
    // Gathers the names in the order in which the adapters report ready. The subscription has to
    // stand before the first frame, as that is when they do.
    std::string ready;
    reporter.OnAdapterInitialized.Subscribe(nullptr, [&](AdapterNames name) { ready += Engine::EnumName(name) + " "; })
        .Keep();
    EXPECT_FALSE(reporter.IsInitialized());
    Engine::Loop::RunFrame(false);
    EXPECT_TRUE(reporter.IsInitialized());
    EXPECT_TRUE(reporter.GetAdapter<CrashReporterFirebaseAdapter>()->IsInitialized());
    EXPECT_EQ(ready, "Bugsnag Firebase ");

    reporter.AddMetadata("stage", [] { return "12"; });
    reporter.AddMetadata("army", {{"heroes", "3"}});
    reporter.SetQid("qid-1");
    reporter.RecordException(std::runtime_error("no gold"), {{"price", "7"}}, "shop");
    // The data of the exception itself comes first, then the metadata, with army before stage
    // although it was added later.
    EXPECT_TRUE(log.Contains("shop\nprice: 7\narmy.heroes: 3\nstage: 12\n"));
    EXPECT_TRUE(log.Contains("shop -- no gold\nQID: ***\nandroid_is_emu: False\n"));  // not who plays
    // Here the key stands without its section: "heroes", where the other adapter wrote
    // "army.heroes".
    EXPECT_TRUE(log.Contains("\ndevice_id: ***\nheroes: 3\n"));

    // A static that Boot doesn't reset, so it holds for this start and for later ones in the same
    // process. The service still boots with it, but its adapter can't become ready.
    Engine::FirebaseApp::dependencyStatus = "UnavailableUpdating";
    ICrashReporterService& other = *Boot(AdapterNames::Firebase, std::make_shared<Firebase>());
    Engine::Loop::RunFrame(false);
    EXPECT_FALSE(other.IsInitialized());
    EXPECT_FALSE(other.GetAdapter<CrashReporterBugsnagAdapter>());
    EXPECT_TRUE(log.Contains("[Crashlytics] Could not resolve all Firebase dependencies: UnavailableUpdating"));
}

TEST(CrashReporterTest, TheOptionsSayWhatIsTaken) {
    const TemporaryFolder folder;
    Engine::Folders::KeepAllIn(folder.Path());
    const auto options = std::make_shared<Bugsnag>("key");
    // What a crash leaves behind.
    const auto report = [&] {
        const pid_t child = fork();
        if (child == 0) {
            CrashReporterService::WriteReports();  // the game begins so
            ICrashReporterService& reporter = *Boot(AdapterNames::Bugsnag, options);
            Engine::Loop::RunFrame(false);
            reporter.AddMetadata("a", {{"b", "c"}});
            for (int i = 0; i < 9; ++i) reporter.RecordLog("step " + std::to_string(i));
            std::abort();
        }
        waitpid(child, nullptr, 0);
        const std::string text = Engine::ReadFile(folder / "crash_report").value_or("");
        // Each call must see its own crash only. Were the file left here, the last check, which
        // expects no report at all, would read the one before.
        std::filesystem::remove(folder / "crash_report");
        return text;
    };
    // Nine steps are logged and two kept, so only 7 and 8 remain. The child gets the options as
    // they are at the fork, so a change made here counts from the next call of report on, and
    // earlier changes stay in force.
    options->maximumBreadcrumbs = 2;
    options->overrideMetaDataSection = "Plonko";
    const std::string two = report();
    EXPECT_NE(two.find("\nWhat happened last:\nLog: step 7\nLog: step 8\n"), two.npos) << two;
    EXPECT_NE(two.find("Plonko.a.b: c"), two.npos) << two;
    options->autoCaptureSessions = false;
    EXPECT_EQ(report().find("step"), std::string::npos);
    options->autoNotify = false;
    EXPECT_EQ(report(), "");
}

TEST(CrashReporterTest, WhoForbidsTrackingIsNotReportedToTheOtherVendor) {
    const TemporaryFolder folder;
    Engine::Folders::KeepAllIn(folder.Path());
    // Set explicitly, because another test here leaves this static at a value with which the
    // adapter doesn't start.
    Engine::FirebaseApp::dependencyStatus = "Available";
    const LogWatch log;
    ICrashReporterService& reporter = *Boot(AdapterNames::Firebase, std::make_shared<Firebase>());
    Engine::Loop::RunFrame(false);
    auto& privacy = dynamic_cast<PrivacyStub&>(ServiceLocator::Instance().GetService<IHBRLCoreComplianceService>());
    // Denied comes first, on a reporter that is already running, so the second round also shows
    // that reporting resumes once the player agrees. The name of the status goes along as context
    // and tells the two log lines apart.
    for (const auto status : {AppTrackingAuthorizationStatus::Denied, AppTrackingAuthorizationStatus::Authorized}) {
        // Both ways are served: the field for code that asks for the status, and the event for
        // code that waits for a change.
        privacy.status = status;
        privacy.OnAppleAppTrackingTransparencyConsentChanged.Raise(status);
        reporter.RecordException(std::runtime_error("no gold"), {}, Engine::EnumName(status));
    }
    EXPECT_FALSE(log.Contains("Denied -- no gold"));
    EXPECT_TRUE(log.Contains("Authorized -- no gold"));
}
