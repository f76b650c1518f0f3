#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "Engine/Core/Event.h"
#include "Framework/Services/Persistence/Adapters/IDataStoreAdapter.h"
#include "Framework/Services/Persistence/Sqlite/SqliteDatabase.h"

namespace ZazaVediv::Framework::Services::Persistence::Adapters {

// Keeps values in a database, one row each. The changes of a frame are written at its end in one transaction, whether
// they were flushed or not. A write that fails is retried.
class SqlitePrefsAdapter : public virtual IDataStoreAdapter {
  public:
    static constexpr const char* DbName = "_DevicePrefs";

    // Throws when the database cannot be opened, and a FormatError when it makes no sense.
    explicit SqlitePrefsAdapter(const std::string& dbName = DbName);

    // What the preferences can hold too, so that every record can go there.
    bool CanHold(const std::string& key) const override;
    void Set(const std::string& key, const StoredValue& value, bool flush) override;
    std::optional<StoredValue> Get(const std::string& key) const override;
    void Remove(const std::string& key) override;
    void DeleteAll() override;
    std::vector<std::string> GetKeys() const override;
    void PersistData(Engine::Flush flush) override { _flushAsked |= flush == Engine::Flush::Yes; }
    Engine::Saving GetSaving() const override;

  protected:
    bool IsWritten(const std::string& key) const { return !_changedKeys.contains(key); }
    // The key's row as the database has it.
    std::optional<Sqlite::SqliteRow> Row(const std::string& key) const;
    static StoredValue ValueOf(const Sqlite::SqliteRow& row);

  private:
    void WriteChanges();

    Sqlite::SqliteDatabase _database;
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

    SqlitePrefsAdapterFuture() : SqlitePrefsAdapter(DbName) {}
    std::string Name() const override { return "Sqlite"; }
    // Read back from the database.
    std::optional<StoredValue> Get(const std::string& key) const override;
    void FillPayloadForKey(const std::string& key, Engine::OrderedMap<std::string>& payload) const override;
};

}  // namespace ZazaVediv::Framework::Services::Persistence::Adapters
