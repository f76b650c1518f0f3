#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "Framework/Services/Persistence/Sqlite/SqliteCommand.h"
#include "Framework/Services/Persistence/Sqlite/SqliteTable.h"

struct sqlite3;

namespace ZazaVediv::Framework::Sqlite {

// A database file, locked for other programs while it is open. Committed changes survive a crash of the program; Flush
// makes sure that they survive a power cut.
class SqliteDatabase {
  public:
    // Makes the file and its tables where they are missing. Waits up to five seconds for another program that uses it.
    // Throws when the file cannot be opened, and a FormatError when it is damaged or its tables lack a column.
    SqliteDatabase(const std::string& path, std::vector<SqliteTable> schema);
    static std::string GetPathToDatabaseFile(const std::string& name);

    // Closes the file, so that other programs can use it until OpenConnection. Meanwhile queries throw, and nothing is
    // written. False when it was closed already.
    bool TryCloseConnection();
    void OpenConnection();
    bool IsConnectionOpen() const { return _connection != nullptr; }
    // The database must not be open.
    static void DeleteDatabaseFile(const std::string& name);

    // Throws the database's own message when the command fails.
    std::vector<SqliteRow> Query(const SqliteCommand& command) const;
    std::vector<SqliteRow> Query(const ISqliteCommandBuilder& builder) const { return Query(builder.GetCommand()); }

    // These return the number of rows, or -1 with the reason in the log. A row replaces that with the same primary key.
    // Of several rows all are written or none.
    int ReplaceRowInTable(const std::string& tableName, const SqliteRow& row);
    int ReplaceRowsInTable(const std::string& tableName, const std::vector<SqliteRow>& rows);
    int DeleteRowInTable(const std::string& tableName, const std::string& primaryKey, const SqliteValue& value);

    // When the work returns false or throws, all its changes are rolled back. True when they were committed.
    bool Transaction(const std::function<bool()>& work);
    // Writes SQLite's log into the database file and flushes it: all committed changes then survive a power cut. False
    // when that fails.
    bool Flush();

  private:
    // Nothing, with a line in the log, when the schema has no such table.
    const SqliteTable* Table(const std::string& name) const;
    int Write(const char* what, const SqliteCommand& command);

    std::string _path;
    std::shared_ptr<sqlite3> _connection;
    std::vector<SqliteTable> _schema;
};

}  // namespace ZazaVediv::Framework::Sqlite
