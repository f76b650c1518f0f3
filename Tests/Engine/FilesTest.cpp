/*
 * Exercises the file layer on real temporary folders: replacing and reading files, the reserve
 * copy behind a record, the desktop's folders and the assets. Each file test damages the disk's
 * content from outside, reads or writes through the engine, then compares the content, the
 * neighbouring files and the logged errors. Counting folder entries shows whether temporary or
 * set-aside files stay behind. LogWatch is created after the setup, so that it counts just what
 * the steps under test report.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <future>

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Assets.h"
#include "Engine/Files/FileWithReserve.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Tests/Support/FullDisk.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace Engine;
namespace fs = std::filesystem;

TEST(Files, AFullDiskLeavesTheOldFile) {
    const TemporaryFolder folder;
    const std::string file = folder / "a/b/record";
    ASSERT_TRUE(ReplaceFile(file, "old"));

    LogWatch log;
    for (int outage = 1; outage <= 2; ++outage) {
        for (int attempt = 0; attempt < 3; ++attempt) {
            // The disk is full only while this object lives, here for one attempt. A text of
            // 20'000 characters does not fit into 10'000, so the replacement fails midway.
            const FullDisk disk(10'000);
            EXPECT_FALSE(ReplaceFile(file, std::string(20'000, 'x')));
        }
        // Three failures in a row give one error; the successful write below ends the outage, so
        // the next one is told again. After outage 2 the count is 2, not 6.
        EXPECT_EQ(log.Count(Log::Channel::Error), outage) << "told of once";
        ASSERT_TRUE(ReplaceFile(file, "old"));
    }
    EXPECT_TRUE(log.Contains(file + " cannot be written"));
    EXPECT_EQ(ReadFile(file), "old");
    // The single entry is the record itself: the six failed attempts left no partial files beside
    // it.
    EXPECT_EQ(std::distance(fs::directory_iterator(folder / "a/b"), {}), 1);
}

TEST(Files, AMissingFileIsNoErrorAnUnreadableOneIs) {
    const TemporaryFolder folder;
    EXPECT_EQ(ReadFile(folder / "none"), std::nullopt);
    try {
        ReadFile(folder.Path());
        FAIL() << "a folder was read";
    } catch (const std::exception& error) {
        EXPECT_NE(std::string(error.what()).find(folder.Path()), std::string::npos);
    }
}

TEST(Files, AnUnreadableFileIsSetAsideAndTheReserveCopyStepsIn) {
    const TemporaryFolder folder;
    const std::string file = folder / "record";
    // Each call builds a new FileWithReserve, so the result depends on what is on the disk and not
    // on anything remembered. The callback rejects content by throwing, which makes Read turn to
    // the reserve copy; "nothing" remains if no copy is accepted.
    const auto read = [&]() -> std::string {
        std::string found = "nothing";
        FileWithReserve(file).Read([&](const std::string& content) {
            if (!content.starts_with("good")) throw FormatError("no good");
            found = content;
        });
        return found;
    };
    EXPECT_EQ(read(), "nothing");
    EXPECT_TRUE(FileWithReserve(file).Write("good 1"));

    LogWatch log;
    for (const char* damage : {"", "bad"}) {
        ReplaceFile(file, damage);
        EXPECT_EQ(read(), "good 1");
        // The reserve copy was not just read but also put back in the place of the damaged file.
        EXPECT_EQ(ReadFile(file), ReadFile(file + ".reserve"));
    }
    // The damaged versions are kept under numbered names, so the second does not overwrite the
    // first.
    EXPECT_EQ(ReadFile(file + ".unreadable"), "");
    EXPECT_EQ(ReadFile(file + ".unreadable2"), "bad");
    EXPECT_EQ(log.Count(Log::Channel::Error), 2);

    fs::remove(file);
    EXPECT_EQ(read(), "good 1");
    ReplaceFile(file, "bad");
    ReplaceFile(file + ".reserve", "bad");
    EXPECT_EQ(read(), "nothing");
    // With both copies rejected the record is moved away too, and reading then goes on as if
    // nothing had been saved.
    EXPECT_FALSE(fs::exists(file));
}

TEST(Files, AFileThatTheDiskFailsToGiveStaysAndTheReserveCopyIsRead) {
    const TemporaryFolder folder;
    const std::string file = folder / "record";
    FileWithReserve(file).Write("good");
    // A folder in the file's place stands for a failing disk. Unlike bad content, this says
    // nothing about what the file holds, so it must not be moved away.
    const auto spoil = [](const std::string& path) {  // it opens, but every read fails
        fs::remove(path);
        fs::create_directory(path);
    };
    std::string found;
    const auto read = [&] { return FileWithReserve(file).Read([&](const std::string& content) { found = content; }); };
    const LogWatch log;
    spoil(file);
    EXPECT_TRUE(read());
    EXPECT_EQ(found, "good");
    EXPECT_TRUE(log.Contains(file + " cannot be read"));
    // The two entries are the spoiled record and its reserve copy.
    EXPECT_EQ(std::distance(fs::directory_iterator(folder.Path()), {}), 2) << "nothing was set aside";

    spoil(file + ".reserve");
    try {
        read();
        FAIL() << "a folder was read";
    } catch (const std::system_error& error) {
        EXPECT_TRUE(std::string(error.what()).starts_with(file + " cannot be read")) << error.what();
    }
    fs::remove(file + ".reserve");
    // With no reserve copy left, the failure must still reach the caller. Taken for a missing
    // file, it could lead to a fresh start that overwrites a record which is merely unreadable for
    // now.
    EXPECT_THROW(read(), std::system_error) << "as if there had never been a file";
    EXPECT_TRUE(fs::exists(file));
}

TEST(Files, ChangedByHandAFileIsTakenWithoutItsChecksumOnly) {
    const TemporaryFolder folder;
    const std::string file = folder / "record";
    const auto read = [&] {
        std::string found;
        FileWithReserve(file).Read([&](const std::string& content) { found = content; });
        return found;
    };
    FileWithReserve(file).Write("gold 10\n");
    const LogWatch log;
    // ReadFile gives the raw text with its checksum line, which Read keeps from its callback.
    // Changing 10 to 90 leaves the old checksum in place, so the reserve copy with 10 wins.
    const std::string changed = Text::Replace(ReadFile(file).value(), "10", "90");
    ReplaceFile(file, changed);
    EXPECT_EQ(read(), "gold 10\n");
    EXPECT_TRUE(log.Contains("the checksum in its last line does not fit"));
    // Cutting the text off at "sum" removes the checksum line. Without one there is nothing to
    // contradict the change, so 90 is accepted.
    ReplaceFile(file, changed.substr(0, changed.find("sum")));
    EXPECT_EQ(read(), "gold 90\n");
}

TEST(Files, WhatAnotherComputerBringsInIsSetAside) {
    const TemporaryFolder folder;
    const std::string file = folder / "record";
    LogWatch log;
    // One object serves the whole test, because it has to tell its own last content from what
    // somebody else put there.
    FileWithReserve record(file);
    const auto read = [&] { record.Read([](const std::string&) {}); };
    read();
    record.Write("gold 10");
    record.Write("gold 20");
    // A new time stamp alone does not make the file foreign; its content is still the one last
    // written.
    fs::last_write_time(file, {});  // only touched
    record.Write("gold 30");
    EXPECT_EQ(log.lines.size(), 0);

    ReplaceFile(file, "gold 300");
    // This write finds "gold 300", which the object neither wrote nor read, and sets it aside
    // before replacing it. The next write finds its own text and reports nothing.
    record.Write("gold 40");
    record.Write("gold 50");
    EXPECT_EQ(ReadFile(file + ".foreign"), "gold 300");
    ReplaceFile(file, "gold 400");
    // Reading "gold 400" first makes it known, so the write after it may replace it without
    // another error.
    read();
    record.Write("gold 410");
    EXPECT_EQ(log.Count(Log::Channel::Error), 1) << "one that was read is no stranger";
}

TEST(Files, TwoWritersOfOneFileDoNotMixTheirTexts) {
    const TemporaryFolder folder;
    const std::string file = folder / "record";
    const auto write = [&](char letter) {
        bool isWell = true;
        // Flushing is left out to keep 600 writes quick. The two threads replace the same path at
        // once, so each needs a temporary file of its own.
        for (int i = 0; i < 300; ++i) isWell &= ReplaceFile(file, std::string(20'000, letter), Flush::No);
        return isWell;
    };
    auto other = std::async(std::launch::async, write, 'b');
    EXPECT_TRUE(write('a'));
    EXPECT_TRUE(other.get());
    const std::string content = ReadFile(file).value();
    // Whichever writer came last, the whole text must consist of its letter.
    EXPECT_EQ(content, std::string(20'000, content[0]));
    EXPECT_EQ(std::distance(fs::directory_iterator(folder.Path()), {}), 1);
}

TEST(Files, WhatAKillLeftUnfinishedIsClearedAway) {
    const TemporaryFolder folder;
    // Two names belong to "record" and its reserve copy. The third belongs to a different file,
    // "records", and must survive although it begins alike.
    for (const char* name : {"record.new-aB3dE6", "record.reserve.new-aB3dE6", "records.new-aB3dE6"}) {
        ReplaceFile(folder / name, "half");
    }
    FileWithReserve(folder / "record").Read([](const std::string&) {});
    EXPECT_EQ(std::distance(fs::directory_iterator(folder.Path()), {}), 1);
    EXPECT_TRUE(fs::exists(folder / "records.new-aB3dE6"));
}

TEST(Folders, FollowTheDesktop) {
    const TemporaryFolder home;
    // The folders are looked up in the environment, so HOME is turned to the temporary folder
    // before the first question.
    setenv("HOME", home.Path().c_str(), 1);
    setenv("XDG_DATA_HOME", (home / "data").c_str(), 1);
    // A relative path is ignored here, and the answer falls back to .config under HOME.
    setenv("XDG_CONFIG_HOME", "relative/does/not/count", 1);
    EXPECT_EQ(Folders::Data(), home / "data/plonko");
    EXPECT_EQ(Folders::Configuration(), home / ".config/plonko");
    EXPECT_EQ(Folders::Pictures(), home / "Pictures");
    ReplaceFile(home / ".config/user-dirs.dirs", "# names\nXDG_PICTURES_DIR=\"$HOME/Bilder\"\n");
    EXPECT_EQ(Folders::Pictures(), home / "Bilder");
    // Asking for the folder has also created it; the test never does.
    EXPECT_TRUE(fs::is_directory(home / "Bilder"));

    Folders::KeepAllIn("/proc/self/fdinfo");  // where nobody can delete anything
    EXPECT_FALSE(Folders::DeleteData());
    Folders::KeepAllIn(home / "all");
    for (const auto& each : {Folders::Data(), Folders::Configuration(), Folders::Pictures()}) {
        EXPECT_EQ(each, home / "all");
    }
}

TEST(Assets, AMissingOneIsNamedAndCounted) {
    EXPECT_FALSE(Assets::Read("Sprites/UI-Map-Pin-Next.svg").empty());
    const auto grass = Assets::List("Sprites/Grids");
    EXPECT_EQ(std::ranges::count(grass, "Sprites/Grids/Grid/grass1.svg"), 1);

    // Find answers a missing asset without recording it, while a failing Read does record it. Two
    // failed reads still give one entry.
    EXPECT_EQ(Assets::Find("Sprites/unicorn.svg"), std::nullopt);
    EXPECT_TRUE(Assets::Missing().empty());
    for (int i = 0; i < 2; ++i) {
        try {
            Assets::Read("Sprites/unicorn.svg");
            FAIL() << "there is a unicorn";
        } catch (const ContentError& error) {
            EXPECT_STREQ(error.what(), "Assets/Sprites/unicorn.svg is missing");
        }
    }
    EXPECT_EQ(Assets::Missing(), std::vector<std::string>{"Sprites/unicorn.svg"});
}
