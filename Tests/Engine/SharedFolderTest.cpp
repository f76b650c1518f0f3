#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <thread>

#include "Engine/Core/Application.h"
#include "Engine/Core/Random.h"
#include "Engine/Files/Files.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/DeviceIdentity.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace Engine;
namespace fs = std::filesystem;

namespace {

// One that plays in its own folder, which a synchroniser carries to and fro. Each save raises the entry of its name.
class Computer {
  public:
    explicit Computer(std::string name) : name(std::move(name)) {}

    void Open() {
        DeviceIdentity::Instance().computer = name;
        store = std::make_unique<PreferenceStore>();
        store->KeepIn(folder / "preferences");
        ++runs;
    }
    void Play() {
        store->SetInt(name, ++saved);
        store->Save();
        Loop::RunFrame(false);
        // The reserve copy comes on a thread, and no synchroniser is to bring an earlier one at that very moment.
        const std::string path = folder / "preferences";
        while (ReadFile(path + ".reserve-" + name) != ReadFile(path)) std::this_thread::yield();
    }
    void Close() {
        Loop::Pause(true);
        Loop::Pause(false);
        store.reset();
    }
    int Found(const std::string& player) const { return store->GetInt(player); }
    // Names the copies that were set aside.
    std::string Aside() const {
        std::string names;
        for (const auto& file : fs::directory_iterator(folder.Path())) {
            const std::string each = file.path().filename();
            if (each.find(".from-") != each.npos) names += each + " ";
        }
        return names;
    }
    int Copies() const { return static_cast<int>(std::ranges::count(Aside(), ' ')); }

    const std::string name;
    const TemporaryFolder folder;
    std::unique_ptr<PreferenceStore> store;
    int saved = 0, runs = 0;
};

// The later file wins, as with "rsync -au". Some files may be late.
void Carry(
    const Computer& from, const Computer& to, const std::function<bool()>& isLate = [] { return false; }) {
    // Two files may have been written within one tick of the clock.
    const auto age = [](const fs::path& file) { return std::pair(fs::last_write_time(file), ReadFile(file)); };
    for (const auto& file : fs::directory_iterator(from.folder.Path())) {
        const std::string name = file.path().filename(), target = to.folder / name;
        if (name.find(".new-") != name.npos) continue;  // the reserve copy is about to come
        if ((fs::exists(target) && age(target) >= age(file)) || isLate()) continue;
        const auto time = fs::last_write_time(file);  // before the content, which a reserve copy may change meanwhile
        ReplaceFile(to.folder / ".carried", ReadFile(file.path()).value());
        fs::last_write_time(to.folder / ".carried", time);
        fs::rename(to.folder / ".carried", target);
    }
}

class SharedFolderTest : public testing::Test {
  protected:
    SharedFolderTest() { Loop::Reset(); }
    ~SharedFolderTest() override { DeviceIdentity::Instance().computer = "computer"; }

    void Meet() {
        Carry(a, b);
        Carry(b, a);
    }
    static void Wait() {
        for (int frame = 0; frame < 120; ++frame) Loop::RunFrame(false);
    }

    Computer a{"attic"}, b{"bath"};
    const LogWatch log;
};

}  // namespace

TEST_F(SharedFolderTest, WhoPlaysOnElsewhereFindsHisProgressAndNothingElse) {
    a.Open();
    a.Play();
    Wait();
    Meet();
    b.Open();
    EXPECT_EQ(b.Found("attic"), 1);
    b.Play();
    Meet();
    Wait();  // the first computer still has the game open
    b.Close();
    Meet();
    a.store->SetInt("left battle", 1);  // which is saved when the window is closed
    a.store->Save();
    a.Close();
    a.Open();
    EXPECT_EQ(a.Found("bath"), 1);
    EXPECT_FALSE(a.store->Has(PreferenceStore::kSetAside));
    EXPECT_EQ(a.Aside(), "");
}

TEST_F(SharedFolderTest, WhatWasBoughtStaysWhateverIsPutInItsPlace) {
    a.Open();
    a.Play();
    const std::string older = ReadFile(a.folder / "preferences").value();
    const auto boughtAfter = [&](const std::function<void()>& replace, bool isKilled = false) {
        a.Play();
        replace();
        if (isKilled) a.store.reset();
        else a.Close();
        a.Open();
        return a.Found("attic") == a.saved;
    };
    EXPECT_TRUE(boughtAfter([&] { fs::remove(a.folder / "preferences"); }));
    EXPECT_EQ(a.Aside(), "");
    EXPECT_TRUE(boughtAfter([&] { ReplaceFile(a.folder / "preferences", older); }));
    EXPECT_EQ(a.Aside(), "preferences.from-attic-1 ");
    EXPECT_EQ(a.store->GetString(PreferenceStore::kSetAside), "preferences.from-attic-1");
    EXPECT_EQ(ReadFile(a.folder / "preferences.from-attic-1"), older);

    // The program had no time to notice. The record that was found may be one that the player has put there.
    EXPECT_FALSE(boughtAfter([&] { ReplaceFile(a.folder / "preferences", older); }, true));
    const std::string aside = a.store->GetString(PreferenceStore::kSetAside);
    EXPECT_EQ(ReadFile(a.folder / "preferences.from-attic-1"), older) << "the next copy went over it";
    a.store.reset();
    fs::rename(a.folder / aside, a.folder / "preferences");
    a.Open();
    EXPECT_EQ(a.Found("attic"), a.saved) << "as the player is told to do";
}

TEST_F(SharedFolderTest, OneCopyIsKeptOfEachRunAndItIsTheLatest) {
    std::string early;
    for (int run = 1; run <= 3; ++run) {
        a.Open();
        b.Open();
        for (int i = 0; i < 10; ++i) {
            a.Play();
            b.Play();
            if (early.empty()) early = ReadFile(b.folder / "preferences").value();
            Meet();
            Wait();
        }
        a.Close();
        b.Close();
        Meet();
        EXPECT_LE(a.Copies(), 2 * run) << a.Aside();
    }
    const auto latest = ReadFile(a.folder / "preferences.from-bath-1");
    ASSERT_TRUE(latest);
    a.Open();
    ReplaceFile(a.folder / "preferences", early);  // by a synchroniser that is very late
    a.Play();
    EXPECT_EQ(ReadFile(a.folder / "preferences.from-bath-1"), latest);
    EXPECT_EQ(ReadFile(a.folder / "preferences.from-bath-1-1"), early);
}

// Whatever two players do at once, and however late the synchroniser is: they agree on a record once both rest, the
// latest of each computer is kept, and copies do not pile up. PLONKO_MEETINGS=1000 tries as many courses.
TEST_F(SharedFolderTest, TwoGamesThatAreOpenAtOnceComeToAgree) {
    const auto latestIn = [](const Computer& computer, const std::string& player) {
        int latest = 0;
        for (const auto& file : fs::directory_iterator(computer.folder.Path())) {
            const TemporaryFolder alone;
            fs::copy_file(file, alone / "preferences");
            PreferenceStore store;
            store.KeepIn(alone / "preferences");
            latest = std::max(latest, store.GetInt(player));
        }
        return latest;
    };
    const char* asked = std::getenv("PLONKO_MEETINGS");
    const int count = asked ? std::atoi(asked) : 15;
    for (int seed = 1; seed <= count; ++seed) {
        SCOPED_TRACE(seed);
        Random random(seed);
        Computer computers[] = {Computer("attic"), Computer("bath")};
        for (int step = 0; step < 60; ++step) {
            const int who = random.Int(0, 2);
            Computer &one = computers[who], &other = computers[1 - who];
            switch (random.Int(0, 8)) {
                case 0:
                    if (one.store) one.Close();
                    break;
                case 1: one.store.reset(); break;  // a kill
                case 2: Wait(); break;
                case 3:
                case 4: Carry(one, other, [&] { return random.Int(0, 2) == 0; }); break;
                default:
                    if (!one.store) one.Open();
                    one.Play();
            }
        }
        std::string settled;
        for (int round = 0; round < 10; ++round) {
            if (round == 5) settled = ReadFile(computers[0].folder / "preferences").value();
            Wait();
            Carry(computers[0], computers[1]);
            Carry(computers[1], computers[0]);
        }
        for (Computer& each : computers) each.store.reset();
        for (const Computer& each : computers) {
            EXPECT_EQ(ReadFile(each.folder / "preferences"), settled);
            EXPECT_LE(each.Copies(), computers[0].runs + computers[1].runs);
            for (const Computer& player : computers) EXPECT_EQ(latestIn(each, player.name), player.saved);
        }
        if (HasFailure()) break;
    }
}
