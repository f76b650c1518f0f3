/*
 * Tries the parts that deal with other programs and with files changed from outside: opening
 * addresses, claiming a folder for one program at a time and reading settings from two files. A
 * shell script found through PATH, or a callback, stands in for the system's opener. A forked
 * child or a second lock in this process plays the other program. PATH belongs to the whole
 * process, so each test that needs its script sets it anew.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdlib>
#include <thread>

#include "Engine/Files/Assets.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/FolderClaim.h"
#include "Engine/Platform/Settings.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace Engine;

TEST(Desktop, AnAddressReachesTheOpeningProgramAsItStands) {
    const TemporaryFolder folder;
    const std::string program = folder / "xdg-open", told = folder / "told";
    // Prints the number of arguments and then each one, with a bar after each. The move at the end
    // makes the result appear in one step, so the waiting loop cannot read half of it.
    ReplaceFile(program,
                "#!/bin/sh\nprintf '%s|' \"$#\" \"$@\" >\"" + told + "~\"; mv \"" + told + "~\" \"" + told + "\"\n");
    chmod(program.c_str(), 0700);
    setenv("PATH", (folder.Path() + ":/usr/bin:/bin").c_str(), 1);

    // A shell would split this at & and ; and run what is in the brackets. It has to arrive as one
    // argument.
    const std::string address = "https://example.org/?a=1&b='$(touch x)' ;";
    EXPECT_TRUE(Desktop::OpenAddress(address));
    std::optional<std::string> arguments;
    for (int i = 0; i < 500 && !(arguments = ReadFile(told)); ++i) usleep(10'000);
    EXPECT_EQ(arguments, "1|" + address + "|");
}

// Whether the opener is missing, fails after a while or opens the file, the game goes on meanwhile.
TEST(Desktop, WhatNothingOpensIsTold) {
    const TemporaryFolder folder;
    setenv("PATH", (folder.Path() + ":/usr/bin:/bin").c_str(), 1);
    const struct {
        const char* program;
        bool isStarted, isOpened;
    } cases[] = {{"", false, false}, {"sleep 0.2; exit 4", true, false}, {"sleep 0.2", true, true}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.program);
        const std::string program = folder / "xdg-open";
        // This case must come first, while the folder holds no script yet. PATH is cut down to the
        // folder, as an opener installed in /usr/bin would be found otherwise.
        if (*each.program) ReplaceFile(program, std::string("#!/bin/sh\n") + each.program + "\n");
        else setenv("PATH", folder.Path().c_str(), 1);
        chmod(program.c_str(), 0700);
        std::string told;
        const Connection telling =
            Desktop::OnNotOpened.Subscribe(nullptr, [&](const std::string& what) { told = what; });
        const auto start = std::chrono::steady_clock::now();
        EXPECT_EQ(Desktop::OpenFile("/a page.html"), each.isStarted);
        // The scripts run for 200 ms, so a call that waited for them would take longer than this.
        EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(150));
        EXPECT_EQ(told, "");
        // The failure is told from within a frame. Where the file is opened, all 100 rounds pass,
        // at least half a second, to show that nothing is told.
        for (int i = 0; i < 100 && told.empty(); ++i) {
            Loop::RunFrame(false);
            usleep(5000);
        }
        EXPECT_EQ(told, each.isOpened ? "" : "/a page.html");
        setenv("PATH", (folder.Path() + ":/usr/bin:/bin").c_str(), 1);
    }
}

TEST(Desktop, OnlyPagesAndLettersAreOpened) {
    std::string opened;
    Desktop::opener = [&](const std::string& address) {
        opened += address + " ";
        return true;
    };
    const LogWatch log;
    // The kind of address counts whatever its case. The last four are refused with one warning
    // each, and an opener would take --help for an option.
    for (const char* address : {"HTTP://a", "mailto:b@c", "file:///etc/passwd", "--help", "steam://run", ""}) {
        Desktop::OpenAddress(address);
    }
    EXPECT_EQ(opened, "HTTP://a mailto:b@c ");
    EXPECT_EQ(log.Count(Log::Channel::Warning), 4);
}

// The other program has the folder, shows its window when it is asked to, and is killed in the end.
TEST(FolderClaim, ASecondProgramLeavesTheFolderToTheFirst) {
    const TemporaryFolder folder;
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    const pid_t other = fork();
    if (other == 0) {
        bool isOurs = FolderClaim::Take(folder.Path()) == FolderClaim::Answer::Taken;
        // The byte is sent after the claim, so once the parent has read it, the folder is surely
        // taken. The child never returns into the test, it answers requests until it is killed.
        if (write(ends[1], &isOurs, 1) != 1) _exit(1);
        while (true) usleep(FolderClaim::TakeRequest() ? 0 : 1000);
    }
    bool isTheirs = false;
    ASSERT_EQ(read(ends[0], &isTheirs, 1), 1);
    EXPECT_TRUE(isTheirs);
    EXPECT_EQ(FolderClaim::Take(folder.Path()), FolderClaim::Answer::Shown);
    for (int i = 0; i < 20; ++i) {
        // The path now leads to a new file while the first program's lock is on the old one, and
        // its claim has to hold nevertheless.
        ReplaceFile(folder / "lock", "", Flush::No);  // as a synchroniser does
        EXPECT_EQ(FolderClaim::Take(folder.Path()), FolderClaim::Answer::Shown);
    }
    std::filesystem::remove(folder / "lock");
    EXPECT_EQ(FolderClaim::Take(folder.Path()), FolderClaim::Answer::Shown);
    kill(other, SIGKILL);
    // Nobody has waited for the killed program yet, so the claim must succeed even while it is
    // still a zombie.
    EXPECT_EQ(FolderClaim::Take(folder.Path()), FolderClaim::Answer::Taken);
    EXPECT_FALSE(FolderClaim::TakeRequest());
    waitpid(other, nullptr, 0);
}

// They lock the file only, whichever of the two starts first.
TEST(FolderClaim, HoldsAgainstOlderVersionsToo) {
    const TemporaryFolder folder;
    // A flock belongs to the opened file and not to the process, so a second open here conflicts
    // as another program's would. Returns the descriptor that holds the lock, or -1.
    const auto locked = [&] {
        const int file = open((folder / "lock").c_str(), O_RDWR | O_CREAT, 0600);
        return flock(file, LOCK_EX | LOCK_NB) == 0 ? file : -1;
    };
    const int older = locked();
    ASSERT_GE(older, 0);
    // Plays the older program: a request makes the file longer than zero, and emptying it is the
    // answer that Take waits for.
    std::thread answering([&] {
        struct stat state {};
        while (fstat(older, &state) == 0 && state.st_size == 0) usleep(1000);
        EXPECT_EQ(ftruncate(older, 0), 0);
    });
    EXPECT_EQ(FolderClaim::Take(folder.Path()), FolderClaim::Answer::Shown);
    answering.join();
    close(older);

    ASSERT_EQ(FolderClaim::Take(folder.Path()), FolderClaim::Answer::Taken);
    ReplaceFile(folder / "lock", "", Flush::No);
    // The lock was on the file that has just been replaced. This call has to lock the new one, or
    // an older program could take it.
    FolderClaim::TakeRequest();  // as in every frame
    EXPECT_EQ(locked(), -1);
}

namespace {
struct Host {
    std::string name;
    int port = 80;
    void Check() const {
        if (port == 0) throw InvalidArgument("nobody listens at port 0");
    }
    FIELDS(Host, name, port)
};
}  // namespace

TEST(Settings, ThePlayersFileChangesWhatItNames) {
    const TemporaryFolder folder;
    Assets::TakeFrom(folder / "shipped");
    Folders::KeepAllIn(folder / "own");
    const std::string shipped = folder / "shipped/settings.json", own = folder / "own/settings.json";
    ReplaceFile(shipped,
                R"({"map": {"name": "a.example", "port": 443}, "key": "k", "bad": {"port": "x"}, "odd": {"prot": 1},)"
                R"("senseless": {"port": 0}})");
    EXPECT_EQ(Settings::Get<std::string>("key"), "k");
    EXPECT_EQ(Settings::Get<Host>("map").port, 443);

    ReplaceFile(own, R"({"map": {"name": "localhost"}})");
    EXPECT_EQ(Settings::Get<Host>("map").name, "localhost");
    // The two files are merged field by field: the port comes from the shipped file and not from
    // the default of 80.
    EXPECT_EQ(Settings::Get<Host>("map").port, 443);

    LogWatch log;
    ReplaceFile(own, R"({"map": {"name": "localhost", "port": true}})");
    // One bad field discards the player's whole entry, so the name falls back as well although it
    // was fine.
    EXPECT_EQ(Settings::Get<Host>("map").name, "a.example");
    EXPECT_TRUE(log.Contains(own + ": map: port: expected a number"));
    ReplaceFile(own, R"({"map": {"port": 0}})");
    EXPECT_EQ(Settings::Get<Host>("map").port, 443);
    EXPECT_TRUE(log.Contains(own + ": map: nobody listens at port 0. What the program brings along is used instead."));
    log.lines.clear();
    ReplaceFile(own, "{");
    EXPECT_EQ(Settings::Get<std::string>("key"), "k");
    EXPECT_EQ(Settings::Get<Host>("map").port, 443);
    // Two settings were read from the broken file, but it is reported once.
    EXPECT_EQ(log.Count(Log::Channel::Error), 1);

    // Nothing is left to fall back on when the shipped file is wrong, so Get throws. The player's
    // file is still broken here, yet the message must name the shipped one.
    const struct {
        const char* setting;
        const char* message;
    } cases[] = {{"bad", ": bad: port: expected a number"},
                 {"odd", ": odd: prot: there is no such field"},
                 {"senseless", ": senseless: nobody listens at port 0"},
                 {"none", ": none: there is no such setting"}};
    for (const auto& each : cases) {
        try {
            Settings::Get<Host>(each.setting);
            FAIL() << each.setting;
        } catch (const ContentError& error) {
            EXPECT_TRUE(std::string(error.what()).starts_with(shipped + each.message)) << error.what();
        }
    }
}
