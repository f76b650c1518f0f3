/*
 * Tries the database that holds the player's record, together with the preferences it takes over
 * from and falls back to. Store and Stored each open the back ends, run a frame and let them go
 * again, so a pair of calls acts like two starts of the program, and Change alters the file with
 * plain SQL in between. The tests cover unreadable files, the move from one store to the other, a
 * busy file, prefixes, and the adapter on trial that logs differences.
 */
#include <gtest/gtest.h>

#include <thread>

#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Framework/Services/Persistence/Adapters/DevicePrefsAdapter.h"
#include "Framework/Services/Persistence/Adapters/SqlitePrefsAdapter.h"
#include "Framework/Services/Persistence/BackEnds.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace ZazaVediv::Framework;
using namespace ZazaVediv::Framework::Services::Persistence;
using Adapters::SqlitePrefsAdapter;
using Sqlite::SqliteCommand, Sqlite::SqliteDatabase;

namespace {

struct DatabaseStoreTest : testing::Test {
    DatabaseStoreTest() {
        Engine::Folders::KeepAllIn(folder.Path());
        Engine::Loop::Reset();
    }

    // One value where the setting says, as it is after a new start of the program.
    std::optional<StoredValue> Stored(const char* key, Storage storage) const {
        Engine::PreferenceStore::Instance().KeepIn(folder / "preferences");
        const auto backEnds = OpenBackEnds(storage);
        Engine::Loop::RunFrame(false);
        return backEnds.front()->Get(key);
    }
    void Store(const char* key, const StoredValue& value, Storage storage) const {
        Engine::PreferenceStore::Instance().KeepIn(folder / "preferences");
        const auto backEnds = OpenBackEnds(storage);
        backEnds.front()->Set(key, value, true);
        // The frame runs while the back ends are still open, so that what was set is written
        // before they go.
        Engine::Loop::RunFrame(false);
    }
    // The connection is a temporary and closes with the statement, so it is out of the way when
    // the next back ends open the file.
    void Change(const char* sql) const { SqliteDatabase(path, {}).Query(SqliteCommand::Of(sql)); }

    // Must stay above path, which is built from it: members are initialised in the order of their
    // declaration.
    const TemporaryFolder folder;
    const std::string path = folder / "_DevicePrefs.db";
};

}  // namespace

// What the preferences still have counts then, wherever the record is to lie.
TEST_F(DatabaseStoreTest, OneThatReadsOddlyIsSetAside) {
    for (const Storage storage : {Storage::Sqlite, Storage::Preferences}) {
        // A missing column, a type that isn't known, and a text where a number belongs. SQLite
        // accepts the last one, as the type of a column is only a preference there.
        for (const char* change : {"ALTER TABLE KeyValuePair RENAME COLUMN type TO kind",
                                   "UPDATE KeyValuePair SET type = 9", "UPDATE KeyValuePair SET intValue = 'much'"}) {
            // Different amounts show which store has answered: 5 is from the preferences, 6 from
            // the database. Both are written again in each round, because the round before has set
            // the file aside.
            Store("gold", 5, Storage::Preferences);
            Store("gold", 6, Storage::Sqlite);
            Change(change);
            const LogWatch log;
            EXPECT_EQ(Stored("gold", storage), StoredValue(5)) << change;
            EXPECT_TRUE(log.Contains("_DevicePrefs.db is unreadable and was set aside")) << change;
            EXPECT_TRUE(Stored(RecordLostKey, storage)) << "the player is told";
        }
    }
}

// They left a bool in the preferences when they moved the record to the database.
TEST_F(DatabaseStoreTest, OfOlderClientsTheNewerRecordCounts) {
    Engine::PreferenceStore::Instance().KeepIn(folder / "preferences");
    for (const Storage storage : {Storage::Preferences, Storage::Sqlite}) {
        for (const bool hasMoved : {true, false}) {
            // Each of the four rounds starts without the database of the one before. DeleteAll
            // does the same for the preferences, including the mark of a finished move.
            std::filesystem::remove(path);
            {
                SqlitePrefsAdapter database;
                database.Set("gold", 6, true);
                Adapters::DevicePrefsAdapter preferences;
                preferences.DeleteAll();
                preferences.Set("gold", 5, true);
                // This mark decides which record is the newer one. With it the 6 of the database
                // counts, without it the 5 of the preferences.
                if (hasMoved) preferences.Set(SqlitePrefsAdapter::MigrationCompletedKey, true, true);
                Engine::Loop::RunFrame(false);
            }
            // Asked in two starts, since the first may move the record and the second must still
            // find the same value.
            for (int start = 0; start < 2; ++start) EXPECT_EQ(Stored("gold", storage), StoredValue(hasMoved ? 6 : 5));
        }
    }
}

TEST_F(DatabaseStoreTest, ATextOfNoneIsAnEmptyOne) {
    Store("name", std::string("Plonko"), Storage::Sqlite);
    // The row still says that it holds a text, so the answer is an empty text and not a missing
    // value.
    Change("UPDATE KeyValuePair SET stringValue = NULL WHERE key = 'name'");
    EXPECT_EQ(Stored("name", Storage::Sqlite), StoredValue(std::string()));
}

TEST_F(DatabaseStoreTest, OneThatIsBusyIsWaitedFor) {
    auto other = std::make_unique<SqliteDatabase>(path, std::vector<Sqlite::SqliteTable>());
    other->Query(SqliteCommand::Of("CREATE TABLE other (id)"));
    // Lets the file go after 300 ms. Meanwhile the constructor below has to wait instead of
    // throwing. The join is needed before the end of the test, as destroying a thread that wasn't
    // joined ends the program.
    std::thread ending([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
        other.reset();
    });
    EXPECT_NO_THROW(SqlitePrefsAdapter());
    ending.join();
}

// Who copies the file then has the whole record.
TEST_F(DatabaseStoreTest, AllIsInTheFileOnceTheProgramHasEnded) {
    SqlitePrefsAdapter running;
    running.Set("gold", 6, true);
    Engine::Loop::RunFrame(false);
    // The adapter is still alive when the file is copied, so closing the loop has to bring
    // everything into it. SQLite can keep recent writes in a second file beside the database, and
    // the copy would lack those.
    Engine::Loop::Close();
    std::filesystem::copy_file(path, folder / "copy.db");
    EXPECT_EQ(SqlitePrefsAdapter("", "copy").Get("gold"), StoredValue(6));
}

TEST_F(DatabaseStoreTest, KeysMayHaveAPrefix) {
    Store("gold", 5, Storage::Sqlite);
    {
        SqlitePrefsAdapter own("own.");
        EXPECT_EQ(own.Get("gold"), std::nullopt);
        own.Set("gold", 6, false);
        Engine::Loop::RunFrame(false);
        EXPECT_EQ(own.Get("gold"), StoredValue(6));
        // The list covers the whole table: "gold" as it stands, and "own.gold" with the prefix cut
        // off, hence the same name twice.
        EXPECT_EQ(own.GetKeys(), (std::vector<std::string>{"gold", "gold"}));
    }
    EXPECT_EQ(Stored("gold", Storage::Sqlite), StoredValue(5));
    EXPECT_EQ(Stored("own.gold", Storage::Sqlite), StoredValue(6));
}

TEST_F(DatabaseStoreTest, AnotherStoreIsTakenOverOnce) {
    const LogWatch log;
    Store("gold", 5, Storage::Preferences);
    Adapters::DevicePrefsAdapter preferences;
    {
        SqlitePrefsAdapter database;
        database.MigrateFrom(preferences, false);
        // Changed between the two calls, so the 5 below proves that the second call copied
        // nothing. Only true, further down, takes the store over again and brings the 7.
        preferences.Set("gold", 7, true);
        database.MigrateFrom(preferences, false);
        EXPECT_TRUE(log.Contains("DevicePrefsAdapter already migrated"));
        EXPECT_EQ(database.Get("gold"), StoredValue(5));
        Engine::Loop::RunFrame(false);
    }
    EXPECT_EQ(Stored("gold", Storage::Sqlite), StoredValue(5)) << "this is the current record";
    SqlitePrefsAdapter database;
    database.MigrateFrom(preferences, true);
    EXPECT_EQ(database.Get("gold"), StoredValue(7));
}

TEST_F(DatabaseStoreTest, TheLogTellsOnceThatTheDatabaseGivesSomethingElse) {
    const LogWatch log;
    Adapters::SqlitePrefsAdapterFuture trial;
    // Asks twice and returns the number of errors so far, so a difference that is logged at each
    // reading would give 2.
    const auto read = [&](const char* key) {
        Engine::Loop::RunFrame(false);
        for (int i = 0; i < 2; ++i) trial.Get(key);
        return log.Count(Engine::Log::Channel::Error);
    };
    trial.Set("gold", 6, false);
    EXPECT_EQ(read("gold"), 0);
    trial.Set("gold", 7, false);
    trial.Remove("gold");
    EXPECT_EQ(read("gold"), 1);
    EXPECT_TRUE(log.Contains("for Key: gold FinalValue: NULL FinalValueType: System.Int32 -> CompareValue: 7"));
}

TEST_F(DatabaseStoreTest, TheOneOnTrialTellsWhatItHas) {
    Adapters::SqlitePrefsAdapterFuture trial;
    trial.Set("sound", true, false);
    Engine::Loop::RunFrame(false);
    const auto report = [&](const char* key) {
        Engine::OrderedMap<std::string> payload;
        trial.FillPayloadForKey(key, payload);
        return Engine::ToJson(payload);
    };
    // A bool is kept as a number in a column of its own. A key that isn't there gives the one
    // entry "N/A" and no type.
    EXPECT_EQ(report("sound"), R"({"data":"True","data_type":"System.Boolean","sqlite_field_name":"boolValue",)"
                               R"("sqlite_field_type":"Int","data_revision":"1"})");
    EXPECT_EQ(report("none"), R"({"data":"N/A"})");
}
