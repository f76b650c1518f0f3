#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Analytics/Client/Event.h"

struct sqlite3;

namespace ZazaVediv::Framework::SDK {

class UnsentEventsFile;

// The events that wait for the server, in a database. Its first start takes over what the other buffers left in their
// file. While no database can be had, events are kept in memory.
class KBufferStorageSqlite : Logs<KBufferStorageSqlite> {
  public:
    struct EventRow {
        int64_t eventId;
        Event value;
    };

    KBufferStorageSqlite(const std::string& path, const std::string& legacyBufferFilePath);
    KBufferStorageSqlite(const KBufferStorageSqlite&) = delete;
    ~KBufferStorageSqlite();

    // False, with the reason in the log, when the disk refuses.
    bool Insert(const Event& event);
    bool Delete(int64_t eventId);
    bool IsEmpty() const;
    // The oldest ones. Those that nobody can read are passed over.
    std::vector<EventRow> PrepareNextEventsForSending(int limit);

  private:
    bool Open(const std::string& path);
    void UpgradeDatabase();
    void RunMigrationIfNecessary(const std::string& legacyBufferFilePath);
    int Migrate(const UnsentEventsFile& file);
    // All or, with the reason in the log, nothing.
    bool Transaction(const std::function<void()>& work);
    // A value's JSON text; "0" when there is none.
    std::string GetMeta(const std::string& name);
    void SetMeta(const std::string& name, const std::string& json);

    sqlite3* _sqliteConnection = nullptr;
};

}  // namespace ZazaVediv::Framework::SDK
