/*
 * Keeps waiting events as rows of an SQLite table, and facts about the database itself in a second
 * table. The constructor opens the database, creates what is missing and takes over the events of
 * the older file; if the database fails, one in memory takes its place. Afterwards events are
 * inserted, fetched in batches in the order of their ids, and deleted by id. Changes run inside
 * Transaction, which turns an exception into a rollback and false.
 */
#include "Framework/Services/Analytics/Client/KBufferStorageSqlite.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include <filesystem>

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Analytics/Client/BatchSqlProcessor.h"
#include "Framework/Services/Analytics/Client/Session.h"
#include "Framework/Services/Analytics/Client/UnsentEventsFile.h"

namespace ZazaVediv::Framework::SDK {
namespace {

constexpr int kRevision = 1;

// An event's data is the line that it would be in the file.
constexpr const char* kSchemaEvent =
    "CREATE TABLE IF NOT EXISTS kevent (kevent_id INTEGER PRIMARY KEY, data BLOB NOT NULL, "
    "in_progress INTEGER DEFAULT 0, dateline_utc INTEGER DEFAULT 0)";
constexpr const char* kSchemaMeta =
    "CREATE TABLE IF NOT EXISTS meta (name TEXT NOT NULL UNIQUE, value BLOB NULL, dateline_utc INTEGER DEFAULT 0)";
// SQLite gives out the id, one more than the highest present. An id can therefore come back: after
// the deletion of row 3 out of 1 to 3, the next event is 3 again.
constexpr const char* kInsertEvent = "INSERT INTO kevent (data, dateline_utc) VALUES (@data, @dateline_utc)";

}  // namespace

KBufferStorageSqlite::KBufferStorageSqlite(const std::string& path, const std::string& legacyBufferFilePath) {
    // SQLite would create the file readable for everybody.
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR);
    // Closed before SQLite opens the file, because closing any descriptor of a file drops the
    // POSIX locks that the process holds on it. The mode counts only for a new file; an existing
    // one keeps its permissions.
    if (file >= 0) close(file);
    if (Open(path)) {
        RunMigrationIfNecessary(legacyBufferFilePath);
    } else {
        Log().Error("Buffer Storage system connection has failed for some reason. Please check the logs.");
        // Nothing is migrated into memory, where it would be gone at the end of the program. The
        // old file stays as it is for a start that has a working database.
        Open(":memory:");
    }
}

KBufferStorageSqlite::~KBufferStorageSqlite() { sqlite3_close(_sqliteConnection); }

bool KBufferStorageSqlite::Open(const std::string& path) {
    // Does nothing on the first call, when there is no connection. On the second it frees the
    // handle that SQLite hands out even for a failed opening.
    sqlite3_close(_sqliteConnection);
    sqlite3_open(path.c_str(), &_sqliteConnection);  // a failure shows at the first statement
    // One process at a time can open the database. A committed event survives a crash of the program at once, and a
    // power cut once SQLite has flushed its log.
    constexpr const char* kSettings =
        "PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL";
    // Stands outside the transaction, as SQLite changes neither the journal mode nor the
    // synchronous setting within one. Exclusive locking comes before WAL, so that the log's index
    // is kept in the memory of the process instead of a shared file.
    sqlite3_exec(_sqliteConnection, kSettings, nullptr, nullptr, nullptr);
    return Transaction([this] {
        BatchSqlProcessor(_sqliteConnection, kSchemaEvent).Execute();
        BatchSqlProcessor(_sqliteConnection, kSchemaMeta).Execute();
        UpgradeDatabase();
    });
}

void KBufferStorageSqlite::UpgradeDatabase() {
    // A new database has no entry, for which GetMeta gives "0", so 0 means that the revision has
    // yet to be written. A higher one than the code knows is logged, and the database is used all
    // the same.
    const int64_t revision = Engine::Text::ToInteger(GetMeta("revision")).value_or(0);
    if (revision == 0) SetMeta("revision", std::to_string(kRevision));
    if (revision > kRevision) {
        Log().Error("Sqlite Buffer version higher than the code version. Database={0}, Code={1}", revision, kRevision);
    }
}

// Must not be nested: SQLite refuses a second BEGIN, and the ROLLBACK that follows would undo the
// outer work. Code that runs inside, such as SetMeta and Migrate, therefore executes its
// statements directly.
bool KBufferStorageSqlite::Transaction(const std::function<void()>& work) {
    const auto run = [this](const char* sql) { BatchSqlProcessor(_sqliteConnection, sql).Execute(); };
    try {
        run("BEGIN");
        work();
        run("COMMIT");
        return true;
    } catch (const std::exception& exception) {
        Log().Error("Sqlite query writing has failed with an exception: {0}", exception.what(), exception);
        // Its result is ignored, since there may be nothing to roll back: BEGIN itself may have
        // failed, or SQLite may have ended the transaction already.
        sqlite3_exec(_sqliteConnection, "ROLLBACK", nullptr, nullptr, nullptr);
        return false;
    }
}

std::string KBufferStorageSqlite::GetMeta(const std::string& name) {
    BatchSqlProcessor select(_sqliteConnection, "SELECT value FROM meta WHERE name = @name");
    return select.Set("@name", name).Next() ? select.Text(0) : "0";
}

void KBufferStorageSqlite::SetMeta(const std::string& name, const std::string& json) {
    // The replacing relies on the name being UNIQUE in the table; without that each call would add
    // another row. It takes part in the caller's transaction.
    BatchSqlProcessor(_sqliteConnection,
                      "INSERT OR REPLACE INTO meta (name, value, dateline_utc) VALUES (@name, @value, @dateline_utc)")
        .Set("@name", name)
        .Set("@value", json)
        .Set("@dateline_utc", GetTime())
        .Execute();
}

bool KBufferStorageSqlite::Insert(const Event& event) {
    return Transaction([&] {
        BatchSqlProcessor(_sqliteConnection, kInsertEvent)
            .Set("@data", SerializeEvent(event))
            .Set("@dateline_utc", GetTime())
            .Execute();
    });
}

// An id that is not there is no failure: no row is deleted and the result is still true.
bool KBufferStorageSqlite::Delete(int64_t eventId) {
    return Transaction([&] {
        BatchSqlProcessor(_sqliteConnection, "DELETE FROM kevent WHERE kevent_id = @id").Set("@id", eventId).Execute();
    });
}

bool KBufferStorageSqlite::IsEmpty() const {
    // Rows that are in progress or cannot be read count too, so this can be false while
    // PrepareNextEventsForSending returns nothing.
    return !BatchSqlProcessor(_sqliteConnection, "SELECT 1 FROM kevent LIMIT 1").Next();
}

std::vector<KBufferStorageSqlite::EventRow> KBufferStorageSqlite::PrepareNextEventsForSending(int limit) {
    std::vector<EventRow> rows;
    Transaction([&] {
        BatchSqlProcessor select(_sqliteConnection, "SELECT kevent_id, data FROM kevent ORDER BY kevent_id ASC");
        // The limit is applied here and not in the SQL, so that unreadable rows do not use it up:
        // with a limit of 3 and row 2 unreadable, rows 1, 3 and 4 are returned.
        while (static_cast<int>(rows.size()) < limit && select.Next()) {
            if (auto event = UnserializeEvent(select.Text(1))) rows.push_back({select.Integer(0), std::move(*event)});
        }
        BatchSqlProcessor mark(_sqliteConnection, "UPDATE kevent SET in_progress = 1 WHERE kevent_id = @id");
        // The mark does not keep a row out of the next selection; only Delete does. If marking
        // fails, the marks are rolled back but the events are returned nevertheless.
        for (const EventRow& row : rows) mark.Set("@id", row.eventId).Execute();
    });
    return rows;
}

// The file loses its lines only once the database has them for good.
void KBufferStorageSqlite::RunMigrationIfNecessary(const std::string& legacyBufferFilePath) {
    // Has to be asked first, because opening an UnsentEventsFile creates the file.
    if (!std::filesystem::exists(legacyBufferFilePath)) return;
    UnsentEventsFile file(legacyBufferFilePath);
    int count = 0;
    const auto record = [&](const char* success) {
        SetMeta("migration_success", success);
        SetMeta("migration_dateline_utc", std::to_string(GetTime()));
        SetMeta("migrated_event_count", std::to_string(count));
    };
    const bool isDone = Transaction([&] {
        // Keeps events from being inserted twice if the program ended after the commit but before
        // the file was emptied. The count stays 0 then, and the file is left alone.
        if (GetMeta("migration_success") == "true") return;
        count = Migrate(file);
        // Committed together with the events, so the mark and the rows cannot disagree. A file
        // without any events is recorded as a success with a count of 0.
        record("true");
    });
    if (isDone && count > 0) {
        sqlite3_wal_checkpoint(_sqliteConnection, nullptr);  // also for the case of a power cut
        file.RemoveAll();
    }
    if (!isDone) {
        Log().Error("Migration has failed.");
        // If the commit was what failed, the count may already be 5 although no row remained. The
        // failure needs a transaction of its own, as the first one has been undone.
        count = 0;
        Transaction([&] { record("false"); });
    }
}

// Inserts the last line first. When no line can be read, the configured key is probably not the one that the file was
// written with: the file stays, and the next start tries again.
int KBufferStorageSqlite::Migrate(const UnsentEventsFile& file) {
    int count = 0, unreadable = 0;
    BatchSqlProcessor insert(_sqliteConnection, kInsertEvent);
    const std::vector<int64_t> lines = file.Lines();
    for (auto line = lines.rbegin(); line != lines.rend(); ++line) {
        const std::string text(Engine::Text::Trim(file.ReadLine(*line)));
        // Blanked lines are trimmed to nothing and count neither as events nor as unreadable.
        if (text.empty()) continue;
        const bool isEvent = UnserializeEvent(text).has_value();
        if (isEvent) insert.Set("@data", text).Set("@dateline_utc", GetTime()).Execute();
        ++(isEvent ? count : unreadable);
    }
    // The exception makes Transaction roll back, so no success is recorded. One readable line is
    // enough to avoid it.
    if (count == 0 && unreadable > 0) throw Engine::FormatError("not one event of the file can be read");
    return count;
}

}  // namespace ZazaVediv::Framework::SDK
