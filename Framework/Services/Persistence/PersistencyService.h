#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "Framework/Core/AbstractService.h"
#include "Framework/Services/Persistence/IPersistencyService.h"

namespace ZazaVediv::Framework::Services::Persistence {

namespace Adapters {
class IDataStoreAdapter;
class IDataStoreAdapterFuture;
}  // namespace Adapters

// Answers from memory, and hands every change on to its back ends. One of them that fails is logged, and the others go
// on.
class PersistencyService : public AbstractService, public IPersistencyService {
  public:
    using Adapter = std::shared_ptr<Adapters::IDataStoreAdapter>;

    // Over the device's preferences, until other back ends were named.
    PersistencyService();
    static void KeepIn(std::vector<Adapter> backEndDBs);
    // Without a back end everything is forgotten at the end.
    explicit PersistencyService(std::vector<Adapter> backEndDBs);

    // Takes over what the back ends hold.
    void Awake() override { SyncDatabases(); }
    void Start() override { Log().Info("Databases set up and ready!"); }
    void Destroy() override { SyncDatabases(); }

    // Another back end gets all that is known here, and gives what it alone has. One that is removed keeps what it has.
    void AddDatabase(Adapter adapter);
    void RemoveDatabase(const Adapter& adapter);

    std::string GetReserve(const std::string& key) const override;
    bool HasKey(const std::string& key) const override { return _localCache.contains(key); }
    void Remove(const std::string& key) override;
    void DeleteAll() override;
    std::vector<std::string> GetKeys() const override;
    void PersistData(Engine::Flush flush = Engine::Flush::No) override;
    Engine::Saving GetSaving() const override;
    Engine::Connection AddListener(const std::string& key, Engine::Owner owner, OnKeyChangedEvent callback) override;

  protected:
    StoredValue Get(const std::string& key, StoredValue def) const override;
    void Set(const std::string& key, StoredValue value, bool flush) override;

  private:
    void Take(Adapter adapter);
    bool IsOnTrial(const Adapter& adapter) const;
    void SyncDatabases();
    void ExecDbMethod(const std::function<void(Adapters::IDataStoreAdapter&)>& method);
    void FireEvent(const std::string& key, const StoredValue& value) const;
    void CheckDataInconsistencies(const std::string& key, const StoredValue& def, const StoredValue& value) const;
    void SendAdapterFailureEvent(const std::string& key, const StoredValue& value,
                                 const Adapters::IDataStoreAdapterFuture& adapter) const;

    std::map<std::string, StoredValue> _localCache;
    std::vector<Adapter> _adapters;
    std::vector<Adapters::IDataStoreAdapterFuture*> _futureAdapters;  // those of them that are on trial
    std::map<std::string, Engine::Event<const std::string&, const StoredValue&>> _eventListeners;
    mutable std::set<std::string> _reportedKeys;  // each difference is told once
};

}  // namespace ZazaVediv::Framework::Services::Persistence

namespace ZazaVediv::Framework {
using Services::Persistence::PersistencyService;
}
