#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "Framework/Services/Persistence/Sqlite/SqliteCommand.h"
#include "Framework/Services/Persistence/Sqlite/SqliteTable.h"

struct sqlite3;

namespace ZazaVediv::Framework::Sqlite {

// A database file, open for as long as this lives unless it is closed, and for nobody else meanwhile. What was written
// outlives any end of the program.
class SqliteDatabase {
  public:
    // Makes the file and its tables where they are missing. Throws when the file cannot be opened, and a FormatError
    // when it is damaged or its tables lack a column. Another program that is busy with it is waited for, some seconds.
    SqliteDatabase(const std::string& path, std::vector<SqliteTable> schema);
    static std::string GetPathToDatabaseFile(const std::string& name);

    // Lets others have the file, until it is opened again. A query throws meanwhile, and nothing is written. False when
    // it was closed already.
    bool TryCloseConnection();
    void OpenConnection();
    bool IsConnectionOpen() const { return _connection != nullptr; }
    // Of a database that nobody has open.
    static void DeleteDatabaseFile(const std::string& name);

    // Throws what the database has against the command.
    std::vector<SqliteRow> Query(const SqliteCommand& command) const;
    std::vector<SqliteRow> Query(const ISqliteCommandBuilder& builder) const { return Query(builder.GetCommand()); }

    // These give the number of rows, or write into the log why there are none, and give -1. A row replaces that with
    // the same primary key. Of several rows all are written or none.
    int ReplaceRowInTable(const std::string& tableName, const SqliteRow& row);
    int ReplaceRowsInTable(const std::string& tableName, const std::vector<SqliteRow>& rows);
    int DeleteRowInTable(const std::string& tableName, const std::string& primaryKey, const SqliteValue& value);

    // Takes back all that the work did when it answers false. Tells whether it lasts.
    bool Transaction(const std::function<bool()>& work);
    // From now on all that was written lies in the file, not in the log beside it, and outlives a power cut as well, or
    // the answer is false.
    bool Flush();

  private:
    const SqliteTable& Table(const std::string& name) const;
    int Write(const char* what, const SqliteCommand& command);

    std::string _path;
    std::shared_ptr<sqlite3> _connection;
    std::vector<SqliteTable> _schema;
};

}  // namespace ZazaVediv::Framework::Sqlite
