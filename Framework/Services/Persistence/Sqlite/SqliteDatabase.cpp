/*
 * Opens a SQLite file, checks it against a schema, and reads and writes it with commands whose
 * values are bound as parameters. Commands pass through Query, which runs a Statement to its end
 * and throws on failure; Write wraps it for changes, logs the failure and returns -1. The row
 * methods validate names before these go into the SQL text, and several rows go through a
 * Transaction that keeps all or none. They share one connection, opened without SQLite's own
 * mutex, so calls from several threads must not overlap.
 */
#include "Framework/Services/Persistence/Sqlite/SqliteDatabase.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include <algorithm>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Folders.h"

namespace ZazaVediv::Framework::Sqlite {
namespace {

using Engine::InvalidOperation;
using Engine::Log;

constexpr int kPatience = 5000;  // milliseconds

// One command on its way through the database.
class Statement {
  public:
    Statement(sqlite3* connection, const SqliteCommand& command) : _connection(connection) {
        const std::string& text = command.Text();
        // Only the first statement in the text is compiled, and what follows its semicolon is
        // ignored. On failure SQLite leaves _statement null, so nothing has to be freed.
        Check(sqlite3_prepare_v2(connection, text.data(), static_cast<int>(text.size()), &_statement, nullptr));
        if (sqlite3_bind_parameter_count(_statement) != static_cast<int>(command.Parameters().size())) {
            // The destructor does not run when the constructor throws, so the statement is freed
            // here.
            sqlite3_finalize(_statement);
            throw InvalidOperation("the command has a parameter without a value");
        }
        int index = 0;
        for (const auto& parameter : command.Parameters()) Bind(++index, parameter.value);
    }
    Statement(const Statement&) = delete;
    ~Statement() { sqlite3_finalize(_statement); }

    // Goes to the next row, if there is one.
    bool Next() {
        const int result = sqlite3_step(_statement);
        // Being done is the normal end; a result that is neither that nor a row throws.
        if (result != SQLITE_ROW) Check(result == SQLITE_DONE ? SQLITE_OK : result);
        return result == SQLITE_ROW;
    }

    SqliteRow Row() const {
        SqliteRow row(sqlite3_column_count(_statement));
        for (int i = 0; i < static_cast<int>(row.size()); ++i) row[i] = {sqlite3_column_name(_statement, i), Value(i)};
        return row;
    }

  private:
    void Check(int result) const {
        if (result != SQLITE_OK) throw InvalidOperation(sqlite3_errmsg(_connection));
    }

    void Bind(int index, const SqliteValue& value) {
        // NULL needs no branch, since SQLite takes a parameter that was never bound as NULL.
        if (const auto* number = std::get_if<int64_t>(&value)) sqlite3_bind_int64(_statement, index, *number);
        else if (const auto* real = std::get_if<double>(&value)) sqlite3_bind_double(_statement, index, *real);
        else if (const auto* text = std::get_if<std::string>(&value)) {
            // The command outlives the statement.
            sqlite3_bind_text64(_statement, index, text->data(), text->size(), SQLITE_STATIC, SQLITE_UTF8);
        }
    }

    SqliteValue Value(int column) const {
        switch (sqlite3_column_type(_statement, column)) {
            case SQLITE_NULL: return {};
            case SQLITE_INTEGER: return sqlite3_column_int64(_statement, column);
            case SQLITE_FLOAT: return sqlite3_column_double(_statement, column);
            default: break;
        }
        const void* bytes = sqlite3_column_blob(_statement, column);
        const auto size = static_cast<size_t>(sqlite3_column_bytes(_statement, column));
        // An empty value may come with a null pointer, which std::string must not be given. Text
        // and blobs both arrive here and leave as std::string.
        return size == 0 ? std::string() : std::string(static_cast<const char*>(bytes), size);
    }

    sqlite3* _connection;
    sqlite3_stmt* _statement = nullptr;
};

}  // namespace

std::string SqliteDatabase::GetPathToDatabaseFile(const std::string& name) {
    return Engine::Folders::Data() + "/" + name + ".db";
}

SqliteDatabase::SqliteDatabase(const std::string& path, std::vector<SqliteTable> schema)
    : _path(path), _schema(std::move(schema)) {
    // Made here, so that only the player may read it.
    if (const int file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600); file >= 0) close(file);
    sqlite3* connection = nullptr;
    const int result = sqlite3_open_v2(path.c_str(), &connection, SQLITE_OPEN_READWRITE | SQLITE_OPEN_NOMUTEX, nullptr);
    // Taken over before the result is checked: SQLite usually hands out a connection even when
    // opening fails, and that one holds the message and must be closed.
    _connection.reset(connection, sqlite3_close_v2);
    bool isWhole = true;
    try {
        if (result != SQLITE_OK) throw InvalidOperation(sqlite3_errmsg(connection));
        sqlite3_busy_timeout(connection, kPatience);
        // What was written goes to a log beside the database, which the disk may take its time with.
        for (const char* mode : {"locking_mode = EXCLUSIVE", "journal_mode = WAL", "synchronous = NORMAL"}) {
            // The order matters. With exclusive locking set before the log is first used, SQLite
            // keeps the log's index in its own memory and needs no shared memory file.
            Query(SqliteCommand::Of("PRAGMA ", mode));
        }
        // The check stops at the first fault and reports it as a row, not as an error code. That
        // is why isWhole has to carry the finding to the handler below.
        isWhole = Query(SqliteCommand::Of("PRAGMA quick_check(1)")).at(0).at(0).second == SqliteValue("ok");
        if (!isWhole) throw InvalidOperation("the file is damaged");
        for (const SqliteTable& table : _schema) {
            Query(SqliteCommand::Of(table.GetCreateCommand()));
            for (const SqliteField& field : table.fields) {
                // Preparing this fails when the table in the file lacks the field, and LIMIT 0
                // keeps it from reading rows.
                Query(SqliteCommand::Of("SELECT ", field.name, " FROM ", table.name, " LIMIT 0"));
            }
        }
    } catch (const std::exception& failure) {
        const std::string fault = path + " cannot be opened: " + failure.what();
        const int code = sqlite3_errcode(connection);
        // The plain error tells of a table or column that is not there.
        const bool makesNoSense = code == SQLITE_CORRUPT || code == SQLITE_NOTADB || code == SQLITE_ERROR;
        // FormatError says that the content is unusable, InvalidOperation that the file could not
        // be opened this time, for example because another process kept it locked for more than
        // 5000 milliseconds.
        if (!isWhole || makesNoSense) throw Engine::FormatError(fault);
        throw InvalidOperation(fault);
    }
    Log::Plain("[SQLITE] opened connection to database: {0}", path);
}

std::vector<SqliteRow> SqliteDatabase::Query(const SqliteCommand& command) const {
    if (!_connection) throw InvalidOperation("the database is closed");
    std::vector<SqliteRow> rows;
    Statement statement(_connection.get(), command);
    while (statement.Next()) rows.push_back(statement.Row());
    // All rows are in memory by now and the values are copies, so they stay valid after the
    // statement is gone.
    return rows;
}

const SqliteTable* SqliteDatabase::Table(const std::string& name) const {
    const auto found = std::ranges::find(_schema, name, &SqliteTable::name);
    if (found != _schema.end()) return &*found;
    Log::Error("[SQLITE] schema validation failed: table {0} not found in database {1}", name, _path);
    return nullptr;
}

int SqliteDatabase::Write(const char* what, const SqliteCommand& command) {
    try {
        Query(command);
        return sqlite3_changes(_connection.get());
    } catch (const InvalidOperation& failure) {
        // Without the values, which are nobody's business.
        Log::Error("[SQLITE] {0} command failed, reason={1}, command={2}", what, failure.what(), command.Text());
        return -1;
    }
}

int SqliteDatabase::ReplaceRowInTable(const std::string& tableName, const SqliteRow& row) {
    if (row.empty()) {
        Log::Error("[SQLITE] tried to replace row in table {0} but no data was provided", tableName);
        return -1;
    }
    const SqliteTable* table = Table(tableName);
    if (!table) return -1;
    if (const auto mistake = table->ValidateSchema(row)) {
        Log::Error("[SQLITE] INSERT OR REPLACE single row failed -- validation error: {0}", *mistake);
        return -1;
    }
    std::vector<SqliteCommand> names, values;
    for (const auto& [name, value] : row) {
        names.push_back(SqliteCommand::Of(name));
        values.push_back(SqliteCommand::Of(value));
    }
    // REPLACE deletes a row with the same key and inserts a new one, so columns that this row does
    // not name get their defaults and not their former values.
    return Write("INSERT",
                 SqliteCommand::Of("INSERT OR REPLACE INTO ", tableName, " (", SqliteCommand::Join(names, ", "),
                                   ") VALUES (", SqliteCommand::Join(values, ", "), ");"));
}

int SqliteDatabase::ReplaceRowsInTable(const std::string& tableName, const std::vector<SqliteRow>& rows) {
    if (rows.empty()) {
        Log::Error("[SQLITE] tried to replace rows in table {0} but no data was provided", tableName);
        return -1;
    }
    // Replacing an existing row also counts as 1, since SQLite leaves the deleted row out of the
    // count.
    const auto replace = [&](const SqliteRow& row) { return ReplaceRowInTable(tableName, row) == 1; };
    // The first row that fails ends all_of with false, which makes Transaction undo the rows
    // before it.
    return Transaction([&] { return std::ranges::all_of(rows, replace); }) ? static_cast<int>(rows.size()) : -1;
}

int SqliteDatabase::DeleteRowInTable(const std::string& tableName, const std::string& primaryKey,
                                     const SqliteValue& value) {
    const SqliteTable* table = Table(tableName);
    if (!table) return -1;
    if (const auto mistake = table->ValidatePrimaryKey(primaryKey)) {
        Log::Error("[SQLITE] DELETE command failed -- validation error: {0}", *mistake);
        return -1;
    }
    // A result of 0 means that no row had this key, and is not a failure.
    return Write("DELETE", SqliteCommand::Of("DELETE FROM ", tableName, " WHERE ", primaryKey, " = ", value, ";"));
}

bool SqliteDatabase::Transaction(const std::function<bool()>& work) {
    // SQLite does not nest BEGIN: a Transaction started inside work fails here and leaves the
    // outer one open. This also holds for ReplaceRowsInTable.
    if (Write("BEGIN", SqliteCommand::Of("BEGIN")) < 0) return false;
    try {
        if (work() && Write("COMMIT", SqliteCommand::Of("COMMIT")) >= 0) return true;
    } catch (const std::exception& failure) {
        Log::Error("[SQLITE] Transaction failed with exception: {0}", failure.what());
    }
    Log::Error("[SQLITE] Transaction failed -- rolling back");
    // After some failures the database has done so by itself.
    if (!sqlite3_get_autocommit(_connection.get())) Write("ROLLBACK", SqliteCommand::Of("ROLLBACK"));
    return false;
}

// With synchronous = NORMAL the latest commits may be lost when the power fails. The checkpoint
// brings the log into the database file, syncs it and cuts the log to zero length.
bool SqliteDatabase::Flush() { return Write("FLUSH", SqliteCommand::Of("PRAGMA wal_checkpoint(TRUNCATE)")) >= 0; }

}  // namespace ZazaVediv::Framework::Sqlite
