#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "Engine/Core/Event.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Persistence/Adapters/IDataStoreAdapter.h"
#include "Framework/Services/Persistence/Sqlite/SqliteDatabase.h"

namespace ZazaVediv::Framework::Services::Persistence::Adapters {

// Keeps values in a database, one row each. The changes of a frame are written at its end in one transaction, whether
// they were flushed or not. A write that fails is retried.
class SqlitePrefsAdapter : public virtual IDataStoreAdapter, Logs<SqlitePrefsAdapter> {
  public:
    static constexpr const char* DbName = "_DevicePrefs";

    // In the database, keys begin with the prefix. Those of other prefixes are listed whole, and deleted with the rest.
    // Throws when the database cannot be opened, and a FormatError when it makes no sense.
    explicit SqlitePrefsAdapter(std::string prefix = {}, const std::string& dbName = DbName);
    ~SqlitePrefsAdapter() override;

    // Takes over all that another store has, once, unless it is forced.
    void MigrateFrom(IDataStoreAdapter& source, bool force);

    // What the preferences can hold too, so that every record can go there.
    bool CanHold(const std::string& key) const override;
    void Set(const std::string& key, const StoredValue& value, bool flush) override;
    std::optional<StoredValue> Get(const std::string& key) const override { return Checked(key, Known(key)); }
    void Remove(const std::string& key) override;
    void DeleteAll() override;
    std::vector<std::string> GetKeys() const override;
    void PersistData(Engine::Flush flush) override { _flushAsked |= flush == Engine::Flush::Yes; }
    Engine::Saving GetSaving() const override;

  protected:
    bool IsWritten(const std::string& key) const { return !_changedKeys.contains(_prefix + key); }
    // The key's row as the database has it.
    std::optional<Sqlite::SqliteRow> Row(const std::string& key) const;
    static StoredValue ValueOf(const Sqlite::SqliteRow& row);

    std::optional<StoredValue> Known(const std::string& key) const;
    // Tells the log when this is not what was last written.
    std::optional<StoredValue> Checked(const std::string& key, std::optional<StoredValue> value) const;

  private:
    class DataStatsCollector;

    void WriteChanges();

    const std::unique_ptr<DataStatsCollector> _dataStatsCollector;
    const std::string _prefix;
    Sqlite::SqliteDatabase _database;
    // Both with their prefix.
    std::map<std::string, StoredValue> _values;
    std::set<std::string> _changedKeys;  // what the database has yet to learn
    bool _flushAsked = false;
    bool _hasFailed = false;  // the last attempt to write them
    Engine::Connection _writing;
};

// The same on trial, with a database of its own.
class SqlitePrefsAdapterFuture : public SqlitePrefsAdapter, public IDataStoreAdapterFuture {
  public:
    static constexpr const char* DbName = "_DevicePrefsOnTrial";

    SqlitePrefsAdapterFuture() : SqlitePrefsAdapter({}, DbName) {}
    std::string Name() const override { return "Sqlite"; }
    // Read back from the database.
    std::optional<StoredValue> Get(const std::string& key) const override;
    void FillPayloadForKey(const std::string& key, Engine::OrderedMap<std::string>& payload) const override;
};

}  // namespace ZazaVediv::Framework::Services::Persistence::Adapters
