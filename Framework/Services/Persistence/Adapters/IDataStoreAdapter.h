#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Files/Files.h"
#include "Engine/Records/Json.h"
#include "Framework/Services/Persistence/StoredValue.h"

namespace ZazaVediv::Framework::Services::Persistence::Adapters {

// A back end of the persistence service. What it is given outlives the program once it was flushed or persisted.
class IDataStoreAdapter {
  public:
    // How often the player's record has moved from one back end to another. The back end with the highest number has
    // the current record; the others keep an older one.
    static constexpr const char* MigrationCompletedKey = "_migration_completed";

    virtual ~IDataStoreAdapter() = default;
    // Whether a value under this key would be found again after a restart.
    virtual bool CanHold(const std::string&) const { return true; }
    virtual void Set(const std::string& key, const StoredValue& value, bool flush) = 0;
    // In the type in which it was set.
    virtual std::optional<StoredValue> Get(const std::string& key) const = 0;
    // As it was last saved, if the back end has a reserve copy.
    virtual std::optional<StoredValue> GetFromReserve(const std::string&) const { return std::nullopt; }
    virtual void Remove(const std::string& key) = 0;
    virtual void DeleteAll() = 0;
    virtual std::vector<std::string> GetKeys() const = 0;
    virtual void PersistData(Engine::Flush flush) = 0;
    virtual Engine::Saving GetSaving() const = 0;
};

// A back end on trial: it gets every write, and what it would read is compared with what the service reads.
class IDataStoreAdapterFuture : public virtual IDataStoreAdapter {
  public:
    virtual std::string Name() const = 0;
    // Adds what the back end knows about the key to the report of a difference.
    virtual void FillPayloadForKey(const std::string& key, Engine::OrderedMap<std::string>& payload) const = 0;
};

}  // namespace ZazaVediv::Framework::Services::Persistence::Adapters
