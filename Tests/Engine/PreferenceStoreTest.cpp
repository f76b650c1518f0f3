#include "Engine/Platform/PreferenceStore.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cmath>
#include <csignal>
#include <limits>

#include "Engine/Files/Files.h"
#include "Engine/Loop/Application.h"
#include "Engine/Loop/Loop.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace Engine;

TEST(PreferenceStore, AnEntryHasOneKindAndReadsAsTheDefaultOfOthers) {
    PreferenceStore store;
    store.SetInt("level", 5);
    EXPECT_EQ(store.GetInt("level"), 5);
    EXPECT_EQ(store.GetFloat("level", 2.5f), 2.5f);
    store.SetString("level", "five");
    EXPECT_EQ(store.GetInt("level", -1), -1);
    EXPECT_EQ(store.GetString("level"), "five");
    store.Delete("level");
    EXPECT_FALSE(store.Has("level"));
    EXPECT_EQ(store.GetString("level"), "");
}

TEST(PreferenceStore, EveryValueComesBackFromTheFile) {
    const TemporaryFolder folder;
    const std::string texts[] = {"",      "\\t", "a\tb\nc\\d\r", std::string("zero\0inside", 11), "\xff bad UTF-8",
                                 "end\t1"};
    const float floats[] = {0.1f, -0.0f, 1e-45f, std::numeric_limits<float>::max(),
                            std::numeric_limits<float>::infinity()};
    {
        PreferenceStore store;
        store.KeepIn(folder / "preferences");
        for (const std::string& text : texts) store.SetString("text " + text, text);
        for (const float number : floats) store.SetFloat(std::to_string(number), number);
        store.SetFloat("nan", std::numeric_limits<float>::quiet_NaN());
        store.SetInt("least", std::numeric_limits<int32_t>::min());
        store.Save();
        Loop::RunFrame(false);
    }
    PreferenceStore store;
    store.KeepIn(folder / "preferences");
    for (const std::string& text : texts) EXPECT_EQ(store.GetString("text " + text, "?"), text);
    for (const float number : floats) EXPECT_EQ(store.GetFloat(std::to_string(number), 7), number);
    EXPECT_TRUE(std::isnan(store.GetFloat("nan")));
    EXPECT_EQ(store.GetInt("least"), std::numeric_limits<int32_t>::min());
}

TEST(PreferenceStore, IsWrittenOnceSavedAtTheEndOfAFrameOrNotice) {
    Loop::Reset();
    const TemporaryFolder folder;
    const std::string file = folder / "preferences";
    PreferenceStore store;
    store.KeepIn(file);
    // Tells whether the file was written since the last question.
    const auto written = [&] { return std::filesystem::remove(file); };

    store.SetInt("a", 1);
    Loop::RunFrame(false);
    EXPECT_FALSE(written()) << "without a save";
    store.Save();
    EXPECT_FALSE(written()) << "before the end of the frame";
    Loop::RunFrame(false);
    EXPECT_TRUE(written());

    store.SetInt("a", 1);
    store.Delete("b");
    store.Save();
    Loop::RunFrame(false);
    EXPECT_FALSE(written()) << "though nothing changed";

    int count = 1;
    const auto count_ = [&](auto&&...) {
        store.SetInt("a", ++count);
        store.Save();
    };
    Application::OnPause.Subscribe(nullptr, count_).Keep();
    Application::OnQuit.Subscribe(nullptr, count_).Keep();
    Loop::Pause(true);
    EXPECT_TRUE(written());
    Loop::NotifyQuit();
    EXPECT_TRUE(written());
}

TEST(PreferenceStore, ADamagedFileIsNeverTakenForAWholeOne) {
    const std::string whole = "float\thalf\t0.5\nint\tlevel\t12\ntext\tplayer\t{\"gold\":250}\nend\t3\n";
    const TemporaryFolder folder;
    const std::string file = folder / "preferences";
    const auto levelIn = [&](const std::string& content) {
        std::filesystem::remove(file + ".reserve");
        ReplaceFile(file, content, Flush::No);
        PreferenceStore store;
        store.KeepIn(file);
        return store.GetInt("level", -1);
    };
    ASSERT_EQ(levelIn(whole), 12);

    LogWatch log;
    for (size_t length = 0; length < whole.size(); ++length) EXPECT_EQ(levelIn(whole.substr(0, length)), -1) << length;
    std::string zeros = whole;
    zeros.replace(40, 5, 5, '\0');
    EXPECT_EQ(levelIn(zeros), -1);
    EXPECT_EQ(levelIn("int\tlevel\ttwelve\nend\t1\n"), -1);
    EXPECT_TRUE(log.Contains(file + " is unreadable"));
    EXPECT_TRUE(log.Contains("line 1: no int value"));
}

// The child saves a record of 20 KB in every frame and tells the number of each that is safe. Wherever the kill meets
// it, a whole record is found, not older than the last one told.
TEST(PreferenceStore, AKillInTheMiddleOfASaveLosesNothing) {
    const TemporaryFolder folder;
    const std::string file = folder / "preferences";
    const auto record = [](int number) { return std::string(20'000, static_cast<char>('a' + number % 26)); };

    int last = 0;
    for (int kill_ = 0; kill_ < 100; ++kill_) {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        const pid_t child = fork();
        if (child == 0) {
            Loop::Reset();
            PreferenceStore store;
            store.KeepIn(file);
            for (int number = last + 1;; ++number) {
                store.SetInt("number", number);
                store.SetString("player", record(number));
                store.Save();
                Loop::RunFrame(false);
                if (write(ends[1], &number, sizeof number) < 0) _exit(1);
            }
        }
        close(ends[1]);
        ASSERT_EQ(read(ends[0], &last, sizeof last), static_cast<ssize_t>(sizeof last));
        usleep(static_cast<useconds_t>(kill_ * 37));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        while (read(ends[0], &last, sizeof last) > 0) continue;
        close(ends[0]);

        LogWatch log;
        PreferenceStore store;
        store.KeepIn(file);
        const int found = store.GetInt("number");
        ASSERT_GE(found, last);
        ASSERT_EQ(store.GetString("player"), record(found));
        ASSERT_TRUE(log.lines.empty()) << log.lines[0].text;
        last = found;
    }
}
