/*
 * Wraps one prepared SQLite statement: Set binds values by name, then Execute runs it once, or
 * Next steps through the rows that Integer and Text read. Every failing code that passes through
 * Check becomes an exception. The statement is finalized here; the connection stays the caller's.
 */
#include "Framework/Services/Analytics/Client/BatchSqlProcessor.h"

#include <sqlite3.h>

#include "Engine/Core/Error.h"

namespace ZazaVediv::Framework::SDK {

BatchSqlProcessor::BatchSqlProcessor(sqlite3* connection, const char* sql) : _connection(connection) {
    Check(sqlite3_prepare_v2(connection, sql, -1, &_sqliteCommand, nullptr));
}

BatchSqlProcessor::~BatchSqlProcessor() { sqlite3_finalize(_sqliteCommand); }

int BatchSqlProcessor::Check(int result) const {
    if (result == SQLITE_OK || result == SQLITE_ROW || result == SQLITE_DONE) return result;
    throw Engine::InvalidOperation(sqlite3_errmsg(_connection));
}

BatchSqlProcessor& BatchSqlProcessor::Set(const char* parameter, int64_t value) {
    // An unknown name has index 0, which SQLite refuses, so a misspelt parameter throws.
    Check(sqlite3_bind_int64(_sqliteCommand, sqlite3_bind_parameter_index(_sqliteCommand, parameter), value));
    return *this;
}

BatchSqlProcessor& BatchSqlProcessor::Set(const char* parameter, const std::string& value) {
    // SQLITE_TRANSIENT makes SQLite copy the text, so the caller's string may go at once.
    Check(sqlite3_bind_text(_sqliteCommand, sqlite3_bind_parameter_index(_sqliteCommand, parameter), value.data(),
                            static_cast<int>(value.size()), SQLITE_TRANSIENT));
    return *this;
}

void BatchSqlProcessor::Execute() {
    Next();
    // Resetting permits new values to be bound; the old ones stay until replaced.
    sqlite3_reset(_sqliteCommand);
}

bool BatchSqlProcessor::Next() { return Check(sqlite3_step(_sqliteCommand)) == SQLITE_ROW; }

int64_t BatchSqlProcessor::Integer(int column) const { return sqlite3_column_int64(_sqliteCommand, column); }

std::string BatchSqlProcessor::Text(int column) const {
    const void* text = sqlite3_column_blob(_sqliteCommand, column);
    const auto size = static_cast<size_t>(sqlite3_column_bytes(_sqliteCommand, column));
    return {static_cast<const char*>(text), size};
}

}  // namespace ZazaVediv::Framework::SDK
