/*
 * Checks that stored values survive restarts, moves between storages, full disks, damaged files
 * and kills, and that the user id survives with them. PersistencyService writes to one or more
 * back ends, and the device's preference store is shared by the whole process. The parameterized
 * fixture repeats its tests for each storage and stands in for a new start by closing the service,
 * reading the preferences from the folder again and opening the back ends. Tests outside the
 * fixture build a service directly and often look into the preference store to check the exact
 * layout. The last two tests are about the user id that is kept there.
 */
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cmath>
#include <cstdlib>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Persistence/Adapters/DevicePrefsAdapter.h"
#include "Framework/Services/Persistence/BackEnds.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Framework/Services/Persistence/Secrets.h"
#include "Framework/Services/Persistence/StoredRecord.h"
#include "Framework/Services/User/UserService.h"
#include "Tests/Support/FullDisk.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace ZazaVediv::Framework;
using namespace ZazaVediv::Framework::Services::Persistence::Adapters;
using Services::Persistence::StoredValue;

namespace {

Engine::PreferenceStore& Device() { return Engine::PreferenceStore::Instance(); }

// The service as it is after a new start of the program.
std::shared_ptr<PersistencyService> Restarted() {
    auto service = std::make_shared<PersistencyService>();
    service->Awake();
    return service;
}

// Holds what the test puts into it, and throws on request.
struct Database : IDataStoreAdapterFuture {
    std::map<std::string, StoredValue> values;
    bool broken = false;

    // Called by the overrides that read, write or delete. Name does not call it, so a failure can
    // still be put down to its back end.
    void Check() const {
        if (broken) throw std::runtime_error("disk on fire");
    }
    // Drops the value on purpose. What the test put into values stays as it is, so the service and
    // this back end can be made to disagree.
    void Set(const std::string&, const StoredValue&, bool) override { Check(); }
    std::optional<StoredValue> Get(const std::string& key) const override {
        Check();
        const auto found = values.find(key);
        return found == values.end() ? std::nullopt : std::optional(found->second);
    }
    void Remove(const std::string&) override { Check(); }
    void DeleteAll() override { Check(); }
    std::vector<std::string> GetKeys() const override { return {}; }
    void PersistData(Engine::Flush) override { Check(); }
    Engine::Saving GetSaving() const override { return Engine::Saving::Done; }
    std::string Name() const override { return "database"; }
    // Adds a line of its own to the report that is sent when this back end is found to be wrong.
    void FillPayloadForKey(const std::string&, Engine::OrderedMap<std::string>& payload) const override {
        payload.emplace_back("rows", "7");
    }
};

// The same for every place where the record can lie.
class PersistenceIn : public testing::TestWithParam<Storage> {
  protected:
    PersistenceIn() {
        Engine::Folders::KeepAllIn(_folder.Path());
        Engine::Loop::Reset();
    }

    // The service as it is after a new start of the program, with all of it read from the disk.
    IPersistencyService& Restart() { return Restart(GetParam()); }
    // The order matters: a frame runs while the old service still lives, then the service goes,
    // then the preferences are read again, and only then are the back ends opened on them. The
    // reference from an earlier call is dead after this.
    IPersistencyService& Restart(Storage storage) {
        Engine::Loop::RunFrame(false);
        _service.reset();
        Device().KeepIn(_folder / "preferences");
        _service = std::make_unique<PersistencyService>(OpenBackEnds(storage));
        _service->Awake();
        return *_service;
    }

    // Declared before the service so that the folder outlives it.
    TemporaryFolder _folder;
    std::unique_ptr<PersistencyService> _service;
};
using enum Storage;
// The third argument names each run after its storage, as in Sqlite or Preferences.
INSTANTIATE_TEST_SUITE_P(, PersistenceIn, testing::Values(Preferences, Sqlite, SqliteOnTrial),
                         [](const auto& info) { return Engine::EnumName(info.param); });

}  // namespace

TEST_P(PersistenceIn, EveryTypeComesBackAfterARestart) {
    // Texts that could upset a storage: an SQL statement, a zero in the middle, a byte that is no
    // valid UTF-8, and several forms of the #T# mark that stands between a value and its type. The
    // length of 11 is given because the text would otherwise end at its zero.
    const std::string texts[] = {"",
                                 "it's; DROP TABLE KeyValuePair; --",
                                 std::string("zero\0inside", 11),
                                 "\xff",
                                 "a#T#b",
                                 "#T#T#",
                                 "#T##T#",
                                 "5#T#System.Int64#T#Core",
                                 "a#T#System.String#T#b",
                                 "x#T#System.Int64#T#Core"};
    // A pointer, because each restart puts another service in the place of the old one.
    IPersistencyService* service = &Restart();
    service->SetInt("int", -5);
    service->SetLong("long", 1LL << 40);
    service->SetFloat("float", 0.1f);
    service->SetFloat("no number", std::nanf(""));
    service->SetBool("bool", true);
    // The text is part of the key too, so the odd characters have to survive in both places.
    for (const std::string& text : texts) service->SetString("text " + text, text);
    service->PersistData();
    const auto keys = service->GetKeys();

    service = &Restart();
    EXPECT_EQ(service->GetInt("int"), -5);
    EXPECT_EQ(service->GetLong("long"), 1LL << 40);
    EXPECT_EQ(service->GetFloat("float"), 0.1f);
    // NaN does not equal itself, so it cannot be compared like the others.
    EXPECT_TRUE(std::isnan(service->GetFloat("no number")));
    EXPECT_TRUE(service->GetBool("bool"));
    for (const std::string& text : texts) EXPECT_EQ(service->GetString("text " + text, "lost"), text);
    EXPECT_EQ(service->GetKeys(), keys);

    service->Remove("int");
    service->PersistData();
    EXPECT_FALSE(Restart().HasKey("int"));
    // Each call of Restart is a new start, so the deletion has to hold over several of them.
    Restart().DeleteAll();
    Restart().PersistData();
    EXPECT_TRUE(Restart().GetKeys().empty());
}

TEST(Persistence, PreferencesCanHoldNothingButTexts) {
    Engine::PreferenceStore texts;
    // Includes both truth values, and a text that looks like a number and must not come back as
    // one.
    const std::pair<std::string, StoredValue> values[] = {
        {"int", -5}, {"long", int64_t{1} << 40}, {"float", 0.1f}, {"yes", true}, {"no", false}, {"text", "5"}};
    DevicePrefsAdapter written(texts, "p.", true);
    // The key later gets a truth value. The type of this first write must not cling to it.
    written.Set("yes", 7, false);  // and another type later
    for (const auto& [key, value] : values) written.Set(key, value, true);
    // A second adapter that shares nothing with the first but the store, so the type has to be
    // read from the stored text.
    const DevicePrefsAdapter read(texts, "p.", true);
    for (const auto& [key, value] : values) {
        EXPECT_TRUE(std::holds_alternative<std::string>(*texts.Find("p." + key))) << key;
        EXPECT_EQ(read.Get(key), value) << key;
    }
}

TEST(Persistence, TheStoredLayoutStays) {
    const auto service = Restarted();
    service->SetLong("long", 42);
    service->SetString("player", "{}", true);
    service->SetBool("sfx", true);
    service->SetBool("music", false, true);
    // A long is kept as a text that carries its type, which is why it is listed among the string
    // keys below. A plain text is kept bare, and a truth value as the number 1 or 0.
    EXPECT_TRUE(Device().GetString("long").starts_with("42#T#System.Int64#T#"));
    EXPECT_EQ(Device().GetString("player"), "{}");
    EXPECT_EQ(Device().GetInt("sfx"), 1);
    EXPECT_EQ(Device().GetString("database_string_Keys"), "long||player");
    EXPECT_EQ(Device().GetString("database_bool_Keys"), "sfx||music");

    // A number that is neither 0 nor 1 reads as false, and not as the default of true.
    Device().SetInt("sfx", 2);
    EXPECT_FALSE(Restarted()->GetBool("sfx", true));
    service->Remove("sfx");
    service->Remove("music");
    service->PersistData();
    // When the last key of a kind goes, its list goes with it.
    EXPECT_FALSE(Device().Has("database_bool_Keys"));

    // The value disappears behind the service's back. The next start no longer knows the key and
    // strikes it from the list.
    Device().Delete("player");
    EXPECT_FALSE(Restarted()->HasKey("player"));
    EXPECT_EQ(Device().GetString("database_string_Keys"), "long");
    service->DeleteAll();
    EXPECT_FALSE(Device().Has("long") || Device().Has("database_string_Keys"));
}

TEST_P(PersistenceIn, AKeyKeepsTheTypeOfItsLastValue) {
    const LogWatch log;
    IPersistencyService* service = &Restart();
    service->SetInt("test", 5, true);
    service->SetString("test", "five", true);
    // The first pass asks the running service, the second one that has been started anew.
    for (int run = 0; run < 2; ++run, service = &Restart()) {
        EXPECT_EQ(service->GetString("test"), "five");
        // The wrong type gives the caller's default and a line in the log; the stored text is left
        // as it was.
        EXPECT_EQ(service->GetInt("test", 7), 7);
        EXPECT_TRUE(log.Contains(
            "Key Type verification failed for test. Actual Type: System.String Wanted Type: System.Int32"));
    }
}

TEST_P(PersistenceIn, AKeyThatWouldBeLostIsRefused) {
    IPersistencyService& service = Restart();
    // Key lists are joined with two bars, so a key must not hold them or end with one: "a|"
    // followed by "b" would be written as a|||b and read back as "a" and "|b". The last name is
    // that of such a list itself.
    for (const char* key : {"", "a||b", "a|", "database_int_Keys"}) {
        EXPECT_THROW(service.SetInt(key, 5, true), Engine::InvalidArgument) << key;
        EXPECT_FALSE(service.HasKey(key)) << key;
    }
    // A bar in front or a single one inside can still be told apart, as can tabs and line breaks.
    for (const char* key : {"|a", "b|c", "d\te\n"}) service.SetInt(key, 5, true);
    EXPECT_EQ(Restart().GetKeys().size(), 3u);
}

TEST_P(PersistenceIn, AFullDiskIsTriedAgain) {
    IPersistencyService& service = Restart();
    Engine::Loop::RunFrame(false);
    service.SetString("player", std::string(50'000, 'a'), true);
    {
        const LogWatch log;
        // Lasts to the end of the block: the frame tries to save, fails and logs it.
        const FullDisk disk;
        Engine::Loop::RunFrame(false);
        EXPECT_FALSE(log.lines.empty());
    }
    // By now there is room again. The text was not given up after the failure and has to be found
    // whole after the restart.
    Engine::Loop::Pause(true);
    Engine::Loop::Pause(false);
    EXPECT_EQ(Restart().GetString("player").size(), 50'000u);
}

// Each pass must find what the pass before wrote, although another storage may hold the record
// now. The key "odd" exists after odd numbers only. With Preferences as the parameter, the first
// pass writes 1 and "odd" there, and Sqlite then writes 2 and removes it. The third pass is back
// at Preferences and must find 2 and no "odd", whatever its own older record said.
TEST_P(PersistenceIn, TheRecordMovesWhereTheSettingSays) {
    int number = 0;
    for (const Storage storage : {GetParam(), Sqlite, Preferences, GetParam(), Sqlite, SqliteOnTrial, GetParam()}) {
        IPersistencyService& service = Restart(storage);
        EXPECT_EQ(service.GetInt("number"), number);
        EXPECT_EQ(service.HasKey("odd"), number % 2 == 1);
        service.SetInt("number", ++number, true);
        if (number % 2 == 1) service.SetBool("odd", true, true);
        else service.Remove("odd");
        service.PersistData();
    }
}

// Where it lay before, the old one still is.
TEST_P(PersistenceIn, ADeletedRecordStaysDeletedAfterAMove) {
    // This record stays behind in the preferences as the record moves on, and must not come back
    // after the deletion.
    Restart(Preferences).SetInt("gold", 5, true);
    for (const Storage storage : {Sqlite, Preferences, GetParam()}) {
        Restart(storage).SetInt("silver", 5, true);
        IPersistencyService& service = Restart(storage);
        service.DeleteAll();
        // Written right after the deletion, so the new record has to replace the old ones without
        // being deleted itself.
        service.SetInt("new", 1, true);
        EXPECT_EQ(Restart(storage).GetInt("new"), 1);
        EXPECT_FALSE(Restart(storage).HasKey("gold") || Restart(storage).HasKey("silver"));
    }
}

TEST_P(PersistenceIn, NothingIsLeftOfADeletedFolder) {
    IPersistencyService& service = Restart();
    service.SetInt("gold", 5, true);
    Engine::Loop::RunFrame(false);
    service.DeleteAll();
    // The store is cut off from its file before the folder is emptied; otherwise a later save
    // could put the file back.
    Device().StopKeeping();
    Engine::Folders::DeleteData();
    service.SetInt("late", 1, true);
    Engine::Loop::RunFrame(false);
    Engine::Loop::NotifyQuit();
    // The service ends before the check, so a file written while it shuts down would be seen too.
    _service.reset();
    EXPECT_TRUE(std::filesystem::is_empty(_folder.Path()));
}

TEST_P(PersistenceIn, ADamagedDatabaseIsSetAside) {
    Restart(Preferences).SetInt("gold", 5, true);
    Restart(Sqlite).SetInt("gold", 6, true);
    // Takes the newest record, with 6, back into the preferences before both databases are spoilt.
    // The 5 from the first start would show that an old record was used.
    Restart(Preferences);
    const LogWatch log;
    for (const char* name : {"_DevicePrefs.db", "_DevicePrefsOnTrial.db"}) {
        Engine::ReplaceFile(_folder / name, std::string(5000, 'x'));
    }
    EXPECT_EQ(Restart().GetInt("gold"), 6);
    EXPECT_TRUE(log.Contains("_DevicePrefs.db is unreadable and was set aside"));
}

TEST_P(PersistenceIn, WhoLosesHisRecordIsToldUntilHeKnows) {
    const LogWatch log;
    const auto damage = [this](const char* file) { Engine::ReplaceFile(_folder / file, std::string(5000, 'x')); };
    Restart().SetInt("gold", 5, true);
    Restart();
    // One damaged file is made up for by another copy, so the player is told of no loss.
    damage("preferences");
    EXPECT_EQ(Restart().GetInt("gold"), 5);
    EXPECT_FALSE(Restart().HasKey(RecordLostKey)) << "the reserve copy has stepped in";

    Device().KeepIn(_folder / "preferences");  // waits for the reserve copy
    for (const auto& file : std::filesystem::directory_iterator(_folder.Path())) damage(file.path().filename().c_str());
    // The mark stays in the record over further starts until the caller removes it, and that
    // removal has to be saved like any other change.
    EXPECT_TRUE(Restart().HasKey(RecordLostKey));
    IPersistencyService& service = Restart();
    EXPECT_TRUE(service.HasKey(RecordLostKey));
    service.Remove(RecordLostKey);
    service.PersistData();
    EXPECT_FALSE(Restart().HasKey(RecordLostKey));
}

// The child moves the record from storage to storage, saves it in every frame and tells the number of each safe one.
// Wherever the kill meets it, a whole record is found, not older than the last one told. PLONKO_KILLS: how often.
TEST(Persistence, AKillInTheMiddleOfAMoveLosesNothing) {
    // The number of kills can be set from outside; without it there are 50.
    const char* asked = std::getenv("PLONKO_KILLS");
    const TemporaryFolder folder;
    Engine::Folders::KeepAllIn(folder.Path());
    // The text follows from the number, so a number and a text from different saves do not fit
    // together: 1 gives 20,000 times b, and 27 gives b again.
    const auto record = [](int number) { return std::string(20'000, static_cast<char>('a' + number % 26)); };
    // Runs in the child and never returns: it goes on until it is killed or leaves through _exit.
    // The random source is a copy, so the run for a given i makes the same choices each time.
    const auto play = [&](Engine::Random whim, int output) {
        Engine::Loop::Reset();
        std::unique_ptr<PersistencyService> service;
        while (true) {
            service.reset();
            Device().KeepIn(folder / "preferences");
            service = std::make_unique<PersistencyService>(OpenBackEnds(static_cast<Storage>(whim.Int(0, 3))));
            service->Awake();
            IPersistencyService& db = *service;
            int number = db.GetInt("number");
            // The number 0 means that nothing has been stored yet, so there is no text to compare.
            const bool isWhole = number == 0 || db.GetString("player") == record(number);
            for (int frame = 0; frame < 4; ++frame) {
                // Tells the number before raising it, when the frame before has already saved it,
                // or when it was just read after a start. _exit leaves without the cleanup of the
                // test program, of which this process is a copy.
                if (!isWhole || write(output, &number, sizeof number) < 0) _exit(1);
                db.SetInt("number", ++number);
                db.SetString("player", record(number), true);
                Engine::Loop::RunFrame(false);
            }
        }
    };

    int last = 0;
    for (int i = 0; i < (asked ? std::atoi(asked) : 50); ++i) {
        Engine::Random whim(i);
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        const pid_t child = fork();
        if (child == 0) play(whim, ends[1]);
        // As long as the parent held this end open, the reading loop below would never see the end
        // of the pipe.
        close(ends[1]);
        int found = 0;
        // The first number is what the child found after the kill before. It waits here until the
        // child has opened its storage, and fails if the child left without telling one.
        ASSERT_EQ(read(ends[0], &found, sizeof found), static_cast<ssize_t>(sizeof found)) << "kill " << i;
        ASSERT_GE(found, last) << "kill " << i;
        // A random pause, so that the kill meets the child at different points of a save or a
        // move.
        usleep(static_cast<useconds_t>(whim.Int(0, 30'000)));
        kill(child, SIGKILL);
        int status = 0;
        waitpid(child, &status, 0);
        // A child that found a spoiled record left by itself with _exit(1) and did not die by the
        // signal.
        ASSERT_TRUE(WIFSIGNALED(status)) << "a record was spoiled before kill " << i;
        // Empties the pipe and keeps the last number told. If 5, 6 and 7 were told, the next child
        // must find at least 7; it may find 8, which was saved but not told any more.
        for (last = found; read(ends[0], &found, sizeof found) > 0; last = found) ASSERT_GE(found, last);
        close(ends[0]);
    }
}

TEST(Persistence, SecretsAreReadWithTheKeyOfThisInstallationOnly) {
    const TemporaryFolder folder;
    Engine::Folders::KeepAllIn(folder.Path());
    const auto service = Restarted();
    for (const std::string secret : {"", "a token", "with \0 and \xff"}) {
        Secrets::Set(*service, "token", secret);
        EXPECT_EQ(service->GetString("token").find("token"), std::string::npos);
        EXPECT_EQ(Secrets::Get(*service, "token"), secret);
    }
    // The key and its reserve may be read and written by their owner and by nobody else.
    for (const char* name : {"secret-key", "secret-key.reserve"}) {
        const auto mode = std::filesystem::status(folder / name).permissions();
        EXPECT_EQ(mode, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write) << name;
    }

    // A sealed text belongs to its key: the same text under another name cannot be opened.
    std::string stored = service->GetString("token");
    service->SetString("moved", stored);
    // Picks a letter that differs from the one there, so the text really changes.
    stored[20] = stored[20] == 'A' ? 'B' : 'A';
    service->SetString("changed", stored);
    service->SetString("plain", "an older version's token");
    for (const char* key : {"moved", "changed", "plain", "none"}) {
        EXPECT_EQ(Secrets::Get(*service, key), std::nullopt) << key;
    }
    // The new folder does not hold the key with which the text was sealed, so the stored token is
    // of no use there.
    Engine::Folders::KeepAllIn(folder / "another machine");
    EXPECT_EQ(Secrets::Get(*service, "token"), std::nullopt);
}

TEST(Persistence, AnUnreadableRecordMakesRoomAndIsKept) {
    // Without back ends the service holds its values in memory, which is enough here.
    PersistencyService db(std::vector<PersistencyService::Adapter>{});
    const LogWatch log;
    using Names = std::vector<std::string>;
    // An empty text and null count as no record and are not put aside. The fourth text is broken
    // JSON, and the fifth is sound JSON of another shape; both are kept under a new name.
    for (const char* text : {"", "null", R"(["Ann"])", R"(["Ann)", R"({"name":"Ann"})"}) {
        db.SetString("names", text);
        // Of these texts, only the good list ends with a bracket.
        const bool isReadable = std::string_view(text).ends_with("]");
        EXPECT_EQ(StoredRecord::Find<Names>(db, "names").has_value(), isReadable) << text;
        EXPECT_EQ(StoredRecord::Load<Names>(db, "names"), isReadable ? Names{"Ann"} : Names{}) << text;
    }
    EXPECT_FALSE(db.HasKey("names"));
    EXPECT_EQ(db.GetString("names_unreadable"), R"(["Ann)");
    // The second unreadable text gets a number and does not overwrite the first.
    EXPECT_EQ(db.GetString("names_unreadable2"), R"({"name":"Ann"})");
    EXPECT_TRUE(log.Contains("The stored \"names\" cannot be read and is kept as \"names_unreadable\""));
}

// Who mends his preferences by hand may spoil one record with it, or all copies of it.
TEST_P(PersistenceIn, ARecordThatIsSpoiltByHandComesFromTheReserveCopy) {
    if (GetParam() == Sqlite) GTEST_SKIP() << "nobody mends a database by hand, and it has no reserve copy";
    using Names = std::vector<std::string>;
    const auto found = [&] {
        return StoredRecord::FindOrTell(*_service, "names", Engine::FromJson<Names>).value_or(Names());
    };
    // Turns the list into a list of lists, which is still JSON but no longer a list of names. The
    // text is cut off at the sum, which would not fit the changed content.
    const auto spoil = [&](const std::string& path) {
        const std::string text = Engine::ReadFile(path).value();
        Engine::ReplaceFile(path,
                            Engine::Text::Replace(text.substr(0, text.find("sum\t")), R"(["Ann"])", R"([["Ann"]])"));
    };
    const LogWatch log;
    Restart().SetString("names", R"(["Ann"])", true);
    Restart();
    spoil(_folder / "preferences");
    Restart();
    EXPECT_EQ(found(), Names{"Ann"});
    // The spoilt text is not thrown away, although the reserve copy has given a good one.
    EXPECT_EQ(_service->GetString("names_unreadable"), R"([["Ann"]])");
    EXPECT_FALSE(_service->HasKey(RecordLostKey));
    Restart();
    EXPECT_EQ(found(), Names{"Ann"});

    Device().KeepIn(_folder / "preferences");  // waits for the reserve copy
    // Now the reserve copy is spoilt too, so there is nothing to fall back on and the loss is
    // marked.
    for (const auto& file : std::filesystem::directory_iterator(_folder.Path())) spoil(file.path());
    Restart();
    EXPECT_EQ(found(), Names());
    EXPECT_TRUE(_service->HasKey(RecordLostKey));
}

TEST(Persistence, ListenersHearEveryWriteOfTheirKey) {
    const auto service = Restarted();
    std::string heard;
    auto connection = service->AddListener("sfx", nullptr, [&](const std::string& key, const StoredValue& value) {
        heard += key + (std::get<bool>(value) ? "+ " : "- ");
        // When a listener is called, the service already gives the new value.
        EXPECT_EQ(service->GetBool("sfx"), std::get<bool>(value));
    });
    service->SetBool("sfx", true);
    service->SetBool("sfx", true);
    service->SetBool("music", true);
    // A removal is not a write: it calls no listener, or std::get would find no value to write
    // down. The repeated write of true above is heard twice.
    service->Remove("sfx");
    service->SetBool("sfx", false);
    connection.Leave();
    service->SetBool("sfx", true);
    EXPECT_EQ(heard, "sfx+ sfx+ sfx- ");
}

TEST(Persistence, ABackEndThatFailsIsLoggedAndTheOthersGoOn) {
    const auto broken = std::make_shared<Database>();
    PersistencyService service({broken, std::make_shared<DevicePrefsAdapter>()});
    // Set after the service was built, so that reading and writing fail and not the opening.
    broken->broken = true;
    const LogWatch log;
    service.SetInt("level", 3, true);
    // The failing back end stands first, and the value still arrives in the second and is read
    // back.
    EXPECT_EQ(service.GetInt("level"), 3);
    EXPECT_EQ(Device().GetInt("level"), 3);
    EXPECT_TRUE(log.Contains("Future adapter got exception while writing: 'disk on fire'"));
    EXPECT_TRUE(log.Contains("Future adapter got exception while reading: 'disk on fire'"));
}

TEST(Persistence, BackEndsCanComeAndGo) {
    // Both adapters use the same store and are kept apart by the prefix alone.
    const auto own = std::make_shared<DevicePrefsAdapter>(),
               guest = std::make_shared<DevicePrefsAdapter>(Device(), "b-");
    guest->Set("hat", std::string("red"), true);
    PersistencyService service({own});
    IPersistencyService& db = service;
    db.SetInt("level", 3);
    // Adding a back end evens out both sides: the hat goes from the guest to the own one, and the
    // level the other way.
    service.AddDatabase(guest);
    EXPECT_EQ(db.GetString("hat"), "red");
    EXPECT_EQ(Device().GetString("hat"), "red");
    EXPECT_EQ(Device().GetInt("b-level"), 3);
    // Later writes pass the guest by, but what it holds already is left alone.
    service.RemoveDatabase(guest);
    db.SetInt("level", 4, true);
    EXPECT_EQ(Device().GetInt("level"), 4);
    EXPECT_EQ(Device().GetInt("b-level"), 3);
    EXPECT_EQ(DevicePrefsAdapter(Device(), "b-").GetKeys().size(), 2u);
}

TEST(Persistence, ABackEndOnTrialThatDisagreesIsReportedOnce) {
    const auto trial = std::make_shared<Database>();
    // The first value differs from 1 by less than a millionth and is taken as equal. The second
    // really disagrees with the 3 that the service is given below.
    trial->values = {{"same", 1.0000005f}, {"level", 4}};
    PersistencyService service({trial});
    std::string reports;
    service.OnAdapterFailed
        .Subscribe(nullptr, [&](const Engine::OrderedMap<std::string>& payload) { reports += Engine::ToJson(payload); })
        .Keep();
    service.SetFloat("same", 1);
    service.SetInt("level", 3);
    service.GetFloat("same");
    // The key is missing on both sides, so they agree, and the default given by the caller is not
    // compared.
    service.GetInt("absent", 5);
    EXPECT_EQ(reports, "");
    // Two reads give one report. It holds the 3 that the service knows, and not the 4 of the back
    // end on trial.
    for (int i = 0; i < 2; ++i) service.GetInt("level");
    EXPECT_EQ(reports, R"({"adapter":"database","storage_key":"level","actual_data":"3",)"
                       R"("actual_data_type":"System.Int32","rows":"7"})");
}

TEST(UserService, AnInstallationKeepsItsId) {
    // Stands for a new start: the old services are destroyed and new ones are loaded. The pointer
    // is good until the next call.
    const auto start = [] {
        ServiceLocator::Instance().Destroy();
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IPersistencyService>(std::make_shared<PersistencyService>())
                                                    .Add<IUserService>(std::make_shared<UserService>()));
        return &ServiceLocator::Instance().GetService<IUserService>();
    };
    IUserService* user = start();
    const std::string first = user->GetUserId();
    EXPECT_TRUE(user->IsFirstInstall());
    EXPECT_EQ(first.size(), 32u);
    EXPECT_EQ(first.find_first_not_of("0123456789abcdef"), std::string::npos);

    user = start();
    EXPECT_FALSE(user->IsFirstInstall());
    EXPECT_EQ(user->GetUserId(), first);

    // Stored ids that the service does not accept. The installation is still not a first one, but
    // it gets a new id, which is written back at once.
    for (const char* useless : {"", "d41d8cd98f00b204e9800998ecf8427e"}) {
        ServiceLocator::Instance().GetService<IPersistencyService>().SetString("userService_UserId", useless, true);
        user = start();
        EXPECT_FALSE(user->IsFirstInstall());
        EXPECT_EQ(user->GetUserId().size(), 32u);
        EXPECT_NE(user->GetUserId(), useless);
        EXPECT_EQ(Device().GetString("userService_UserId"), user->GetUserId());
    }
}

TEST(UserService, WithoutSettingsTheIdLastsForTheRun) {
    UserService user;
    user.Start();
    EXPECT_FALSE(user.IsFirstInstall());
    // Without settings the id is held by the object: it stays the same there, and another object
    // makes up its own.
    EXPECT_EQ(user.GetUserId(), user.GetUserId());
    EXPECT_NE(user.GetUserId(), UserService().GetUserId());
}
