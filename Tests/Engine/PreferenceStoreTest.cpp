/*
 * Checks that a PreferenceStore gives back what was saved, whatever happens to its files or its
 * process. Set calls change the entries in memory, Save asks for a write, and the write itself
 * happens at the end of a frame or when the program is paused or quits. Most tests therefore save,
 * run a frame and then read the same path with a second store. Besides the main file there is a
 * reserve, which the tests for damage remove or spoil on purpose.
 */
#include "Engine/Platform/PreferenceStore.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cmath>
#include <csignal>
#include <cstdlib>
#include <limits>

#include "Engine/Core/Application.h"
#include "Engine/Core/Random.h"
#include "Engine/Files/Files.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/DeviceIdentity.h"
#include "Tests/Support/FullDisk.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace Engine;

PROCESS_EACH(PreferenceStore);

// Has to build the same name as the store does, or the tests would remove and damage a file that
// nobody reads.
static std::string ReserveOf(const std::string& file) {
    return file + ".reserve-" + DeviceIdentity::Instance().computer;
}

TEST(PreferenceStore, AnEntryHasOneKindAndReadsAsTheDefaultOfOthers) {
    PreferenceStore store;
    store.SetInt("level", 5);
    EXPECT_EQ(store.GetInt("level"), 5);
    // The number is not converted: asked for as another kind, the entry counts as absent and the
    // default is returned.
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
    // Tabs and line ends separate the fields of the file, so they must be escaped, and a backslash
    // followed by t must not come back as a tab. The last text looks like the file's own closing
    // line. Each text is part of its key too, so keys are tried in the same way.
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
    // The defaults here and below differ from each value, so an entry that got lost cannot pass
    // for an empty text or a zero.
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

    // The same value again and the removal of an absent entry are no changes, so nothing is
    // written even though the file itself is gone by now.
    store.SetInt("a", 1);
    store.Delete("b");
    store.Save();
    Loop::RunFrame(false);
    EXPECT_FALSE(written()) << "though nothing changed";

    int count = 1;
    // Saves from within the notice, with a new number each time so that there is something to
    // write. No frame follows, so the file must be there when Pause or NotifyQuit returns.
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
        // A reserve from an earlier call would be used in place of the damaged file and hide that
        // it was refused.
        std::filesystem::remove(ReserveOf(file));
        ReplaceFile(file, content, Flush::No);
        PreferenceStore store;
        store.KeepIn(file);
        return store.GetInt("level", -1);
    };
    ASSERT_EQ(levelIn(whole), 12);

    LogWatch log;
    // The closing line tells the number of entries, which is how a cut is noticed. Even the text
    // that lacks only its last line end is refused.
    for (size_t length = 0; length < whole.size(); ++length) EXPECT_EQ(levelIn(whole.substr(0, length)), -1) << length;
    std::string zeros = whole;
    // Position 40 is the start of the player's text, after 28 characters for two lines and 12 for
    // kind and name. The level before it is intact, yet the file is refused as a whole.
    zeros.replace(40, 5, 5, '\0');
    EXPECT_EQ(levelIn(zeros), -1);
    EXPECT_EQ(levelIn("int\tlevel\ttwelve\nend\t1\n"), -1);
    EXPECT_TRUE(log.Contains(file + " is unreadable"));
    EXPECT_TRUE(log.Contains("line 1: no int value"));
}

namespace {

// Spoils the text as broken disks, power cuts and stray programs do.
std::string Damaged(std::string text, Random& random) {
    const int size = static_cast<int>(text.size());
    const int from = random.Int(0, size), length = random.Int(1, 600);
    // The old byte is combined with 1 to 255 and never with 0, so it surely changes.
    const auto otherThan = [&](char old) { return static_cast<char>(old ^ random.Int(1, 256)); };
    // Eight equally likely draws: one byte changed (twice as likely as the rest), one bit flipped,
    // the end cut off, a piece removed, a piece repeated elsewhere, a run of zeros, a run of wrong
    // bytes. The text must not be empty, as a position in it is drawn first.
    switch (random.Int(0, 8)) {
        case 0:
        case 1: text[from] = otherThan(text[from]); break;
        case 2: text[from] = static_cast<char>(text[from] ^ 1 << random.Int(0, 8)); break;
        case 3: text.resize(from); break;
        case 4: text.erase(from, length); break;
        case 5: text.insert(from, text.substr(random.Int(0, size), length)); break;
        case 6: std::fill_n(text.begin() + from, std::min(length, size - from), '\0'); break;
        default:
            for (int i = from; i < std::min(from + length, size); ++i) text[i] = otherThan(text[i]);
    }
    return text;
}

}  // namespace

// Either file is damaged, the other one is whole. PLONKO_DAMAGES=10000 tries as many damages.
TEST(PreferenceStore, NoDamageToOneFileLosesThePlayer) {
    const char* asked = std::getenv("PLONKO_DAMAGES");
    const int count = asked ? std::atoi(asked) : 500;
    const TemporaryFolder folder;
    const std::string file = folder / "preferences", reserve = ReserveOf(file);
    std::filesystem::copy_file("Tests/Roads/Stage5.preferences", file);
    Loop::Reset();
    std::string player;
    {
        PreferenceStore before;
        before.KeepIn(file);
        player = before.GetString("player");
        // A change is needed for the save to write at all. It also leaves a second value to check
        // beside the player's.
        before.SetInt("gold", 250);
        before.Save();
        Loop::RunFrame(false);
    }
    const std::string whole = ReadFile(file).value();

    // One generator with a fixed seed makes all the damages, so number i is the same in each run,
    // however many are tried.
    Random random(5);
    for (int i = 0; i < count; ++i) {
        // Every fourth round spoils the reserve, the others the main file. Both are written anew
        // each time, as the store before may have changed them.
        const bool isReserve = i % 4 == 0;
        ReplaceFile(file, isReserve ? whole : Damaged(whole, random), Flush::No);
        ReplaceFile(reserve, isReserve ? Damaged(whole, random) : whole, Flush::No);
        const LogWatch log;
        PreferenceStore store;
        store.KeepIn(file);
        ASSERT_EQ(store.GetString("player"), player) << "damage " << i;
        ASSERT_EQ(store.GetInt("gold"), 250) << "damage " << i;
        std::filesystem::remove(file + ".unreadable");
    }
}

TEST(PreferenceStore, ASaveThatFailsIsTriedAgain) {
    // Lets the first write fail on a full disk, frees the disk and then gives the store one
    // occasion to try again. Returns whether the file exists after that, which has to be asked
    // before the folder goes.
    const auto writtenAfter = [](const std::function<void(PreferenceStore&)>& occasion) {
        Loop::Reset();
        const TemporaryFolder folder;
        const std::string file = folder / "preferences";
        PreferenceStore store;
        store.KeepIn(file);
        store.SetInt("level", 5);
        store.Save();
        {
            const LogWatch log;
            const FullDisk disk;
            Loop::RunFrame(false);
            EXPECT_TRUE(log.Contains(file + " cannot be written"));
        }
        EXPECT_FALSE(std::filesystem::exists(file));
        occasion(store);
        return std::filesystem::exists(file);
    };
    EXPECT_TRUE(writtenAfter([](PreferenceStore& store) {
        // An unchanged store normally writes nothing, but after a failure the entries still count
        // as unsaved.
        store.Save();
        Loop::RunFrame(false);
    })) << "though nothing changed since";
    EXPECT_TRUE(writtenAfter([](PreferenceStore& store) {
        EXPECT_EQ(store.GetSaving(), Saving::Failing);
        // 120 frames are two seconds at 60 frames per second.
        for (int frame = 0; frame < 120; ++frame) Loop::RunFrame(false);
        EXPECT_EQ(store.GetSaving(), Saving::Done);
    })) << "within two seconds, though nobody saved";
    EXPECT_TRUE(writtenAfter([](PreferenceStore&) { Loop::Pause(true); })) << "though nobody saved";
    EXPECT_TRUE(writtenAfter([](PreferenceStore&) { Loop::NotifyQuit(); })) << "though nobody saved";
    EXPECT_TRUE(writtenAfter([](PreferenceStore&) {
        {
            const FullDisk disk;
            Loop::Pause(true);
        }
        // The notice of the pause has already failed on the full disk, so a frame in the
        // background has to make up for it.
        Loop::RunFrame(false);
    })) << "though the program is in the background";
}

// The child saves a record of 20 KB in every frame and tells the number of each that is safe. Wherever the kill meets
// it, a whole record is found, not older than the last one told.
TEST(PreferenceStore, AKillInTheMiddleOfASaveLosesNothing) {
    const TemporaryFolder folder;
    const std::string file = folder / "preferences";
    // Neighbouring numbers get different letters, 26 gives a and 27 gives b, so a mixture of two
    // records would show.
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
                // The number is told only after the frame that wrote it, so whatever the parent
                // reads must be in the file.
                if (write(ends[1], &number, sizeof number) < 0) _exit(1);
            }
        }
        // Without this the parent would hold a writing end itself, and the reading loop below
        // would never see the end of the pipe.
        close(ends[1]);
        ASSERT_EQ(read(ends[0], &last, sizeof last), static_cast<ssize_t>(sizeof last));
        // Grows from 0 to 3663 microseconds over the rounds, so the kill meets the child at
        // different points of its save.
        usleep(static_cast<useconds_t>(kill_ * 37));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        while (read(ends[0], &last, sizeof last) > 0) continue;
        close(ends[0]);

        LogWatch log;
        PreferenceStore store;
        store.KeepIn(file);
        const int found = store.GetInt("number");
        // The child may have saved a record without having told it yet, so a newer one than the
        // last is fine, an older one is not.
        ASSERT_GE(found, last);
        ASSERT_EQ(store.GetString("player"), record(found));
        // Nothing may be reported either: the kill must not leave a damaged file that has to be
        // replaced by the reserve.
        ASSERT_TRUE(log.lines.empty()) << log.lines[0].text;
        // The next child goes on from what is really in the file, so the numbers keep rising from
        // round to round.
        last = found;
    }
}
