#pragma once

#include <cstdint>
#include <string>

struct sqlite3;
struct sqlite3_stmt;

namespace ZazaVediv::Framework::SDK {

// A prepared statement, to be run any number of times. Values reach it only through its parameters. Errors of the
// database are thrown.
class BatchSqlProcessor {
  public:
    BatchSqlProcessor(sqlite3* connection, const char* sql);
    BatchSqlProcessor(const BatchSqlProcessor&) = delete;
    ~BatchSqlProcessor();

    BatchSqlProcessor& Set(const char* parameter, int64_t value);
    BatchSqlProcessor& Set(const char* parameter, const std::string& value);
    // Runs the statement, which can then be given other values.
    void Execute();
    // Goes to the next row of the answer, if there is one.
    bool Next();
    int64_t Integer(int column) const;
    std::string Text(int column) const;

  private:
    int Check(int result) const;

    sqlite3* const _connection;
    sqlite3_stmt* _sqliteCommand = nullptr;
};

}  // namespace ZazaVediv::Framework::SDK
