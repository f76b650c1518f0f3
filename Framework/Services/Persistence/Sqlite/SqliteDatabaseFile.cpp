#include <filesystem>

#include "Engine/Core/Log.h"
#include "Framework/Services/Persistence/Sqlite/SqliteDatabase.h"

// The file of a database: closed, opened again, deleted.

namespace ZazaVediv::Framework::Sqlite {

bool SqliteDatabase::TryCloseConnection() { return std::exchange(_connection, nullptr) != nullptr; }

void SqliteDatabase::OpenConnection() {
    TryCloseConnection();  // which has the file to itself
    *this = SqliteDatabase(_path, _schema);
}

void SqliteDatabase::DeleteDatabaseFile(const std::string& name) {
    const std::string path = GetPathToDatabaseFile(name);
    if (!std::filesystem::exists(path)) return Engine::Log::Plain("[SQLITE] database file does not exist: {0}", path);
    for (const char* ending : {"", "-wal", "-shm"}) std::filesystem::remove(path + ending);
    Engine::Log::Warning("[SQLITE] deleted database file: {0}", path);
}

}  // namespace ZazaVediv::Framework::Sqlite
