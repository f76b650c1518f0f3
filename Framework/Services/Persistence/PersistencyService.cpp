/*
 * Serves reads from a cache in memory and passes writes to the cache, then to every back end, then
 * to the listeners. SyncDatabases fills the cache and evens out the back ends, at the start, at
 * the end and whenever one is added or removed. Back ends on trial receive the same writes, but
 * their values never enter the cache: each read that finds no type conflict compares them with the
 * answer and reports a difference through OnAdapterFailed.
 */
#include "Framework/Services/Persistence/PersistencyService.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Framework/Services/Persistence/Adapters/DevicePrefsAdapter.h"

namespace ZazaVediv::Framework::Services::Persistence {
namespace {

using Adapters::IDataStoreAdapter;
using Adapters::IDataStoreAdapterFuture;

// Given a reference to a polymorphic object, typeid yields its dynamic type, so the log names the
// concrete back end.
std::string NameOf(const IDataStoreAdapter& adapter) { return Engine::Text::TypeName(typeid(adapter).name()); }

std::vector<PersistencyService::Adapter> namedBackEnds;

// A database may store fewer digits of a float.
bool Agree(const StoredValue& a, const StoredValue& b) {
    const float *x = std::get_if<float>(&a), *y = std::get_if<float>(&b);
    // Unless both are floats the variants are compared exactly, and different types never agree.
    if (!x || !y) return a == b;
    // The tolerance is relative, about 0.001 for values near 1000. The tiny lower bound keeps it
    // above zero, since with the strict comparison below two zeros would otherwise disagree.
    const float tolerance =
        std::max(1e-6f * std::max(std::fabs(*x), std::fabs(*y)), 8 * std::numeric_limits<float>::denorm_min());
    return std::fabs(*x - *y) < tolerance;
}

}  // namespace

// Has to be called before a service is built by default: the constructor copies the list, so a
// later call does not reach existing services.
void PersistencyService::KeepIn(std::vector<Adapter> backEndDBs) { namedBackEnds = std::move(backEndDBs); }

PersistencyService::PersistencyService()
    : PersistencyService(namedBackEnds.empty() ? std::vector<Adapter>{std::make_shared<Adapters::DevicePrefsAdapter>()}
                                               : namedBackEnds) {}
PersistencyService::PersistencyService(std::vector<Adapter> backEndDBs) {
    for (Adapter& adapter : backEndDBs) Take(std::move(adapter));
}

void PersistencyService::Take(Adapter adapter) {
    // The cast comes before the move, which empties the pointer. The bare pointer stays valid as
    // long as _adapters shares the ownership.
    if (auto* future = dynamic_cast<IDataStoreAdapterFuture*>(adapter.get())) _futureAdapters.push_back(future);
    _adapters.push_back(std::move(adapter));
}

bool PersistencyService::IsOnTrial(const Adapter& adapter) const {
    return std::ranges::find(_futureAdapters, adapter.get()) != _futureAdapters.end();
}

void PersistencyService::AddDatabase(Adapter adapter) {
    // A back end that is already there is not added twice, but the sync runs all the same.
    if (std::ranges::find(_adapters, adapter) == _adapters.end()) Take(std::move(adapter));
    SyncDatabases();
}

void PersistencyService::RemoveDatabase(const Adapter& adapter) {
    // This list does not own its entries. One left behind could make a later read use a back end
    // that is gone.
    std::erase_if(_futureAdapters, [&](const IDataStoreAdapter* future) { return future == adapter.get(); });
    std::erase(_adapters, adapter);
    SyncDatabases();
}

StoredValue PersistencyService::Get(const std::string& key, StoredValue def) const {
    const auto found = _localCache.find(key);
    // The index tells which type a variant holds. On a mismatch the default is returned at once,
    // without asking the back ends on trial.
    if (found != _localCache.end() && found->second.index() != def.index()) {
        Log().Warn("Key Type verification failed for {0}. Actual Type: {1} Wanted Type: {2}", key,
                   TypeName(found->second), TypeName(def));
        return def;
    }
    const StoredValue& value = found == _localCache.end() ? def : found->second;
    CheckDataInconsistencies(key, def, value);
    return value;
}

void PersistencyService::Set(const std::string& key, StoredValue value, bool flush) {
    // All back ends are asked before anything changes, so a key that one of them refuses leaves
    // the cache and the others untouched.
    for (const Adapter& adapter : _adapters) {
        if (!adapter->CanHold(key)) throw Engine::InvalidArgument("nothing can be stored as \"" + key + "\"");
    }
    _localCache[key] = value;
    // A back end that throws is only logged, so the cache keeps the new value and the listeners
    // still hear of it.
    ExecDbMethod([&](IDataStoreAdapter& adapter) { adapter.Set(key, value, flush); });
    FireEvent(key, value);
}

std::string PersistencyService::GetReserve(const std::string& key) const {
    // The first back end that has a text in reserve answers; values of other types are passed
    // over.
    for (const Adapter& adapter : _adapters) {
        const auto value = adapter->GetFromReserve(key);
        if (value && std::holds_alternative<std::string>(*value)) return std::get<std::string>(*value);
    }
    return {};
}

void PersistencyService::Remove(const std::string& key) {
    _localCache.erase(key);
    ExecDbMethod([&](IDataStoreAdapter& adapter) { adapter.Remove(key); });
}

void PersistencyService::DeleteAll() {
    // Extracting keeps the key and its value alive beyond the clearing. If there was no such entry
    // the handle is empty, and nothing is written back.
    const auto moves = _localCache.extract(IDataStoreAdapter::MigrationCompletedKey);
    _localCache.clear();
    ExecDbMethod([](IDataStoreAdapter& adapter) { adapter.DeleteAll(); });
    // Without it the record would come back from where it lay before.
    if (moves) Set(moves.key(), moves.mapped(), false);
}

void PersistencyService::PersistData(Engine::Flush flush) {
    ExecDbMethod([flush](IDataStoreAdapter& adapter) { adapter.PersistData(flush); });
}

// That of the back end which fares worst.
Engine::Saving PersistencyService::GetSaving() const {
    auto saving = Engine::Saving::Done;
    for (const Adapter& adapter : _adapters) {
        // Those on trial do not count, so their trouble cannot hold up the saving. With no other
        // back end the result is Done.
        if (!IsOnTrial(adapter)) saving = std::max(saving, adapter->GetSaving());
    }
    return saving;
}

std::vector<std::string> PersistencyService::GetKeys() const {
    std::vector<std::string> keys;
    for (const auto& [key, value] : _localCache) keys.push_back(key);
    return keys;
}

Engine::Connection PersistencyService::AddListener(const std::string& key, Engine::Owner owner,
                                                   OnKeyChangedEvent callback) {
    return _eventListeners[key].Subscribe(std::move(owner), std::move(callback));
}

void PersistencyService::FireEvent(const std::string& key, const StoredValue& value) const {
    // Looks the key up instead of indexing, which would create an event for every key written.
    const auto listeners = _eventListeners.find(key);
    if (listeners != _eventListeners.end()) listeners->second.Raise(key, value);
}

void PersistencyService::ExecDbMethod(const std::function<void(IDataStoreAdapter&)>& method) {
    for (const Adapter& adapter : _adapters) {
        // The try is inside the loop, so after one back end fails the next ones still get the
        // call.
        try {
            method(*adapter);
        } catch (const std::exception& exception) {
            Log().Warn(
                "Future adapter got exception while writing: '{0}' when execution a command. Adapter: {1} Trace: {2}",
                exception.what(), NameOf(*adapter), Engine::Text::Of(exception));
        }
    }
}

// First every back end gets what is known here, then each gives what it alone has.
void PersistencyService::SyncDatabases() {
    Log().Info("Syncing databases!");
    for (const Adapter& adapter : _adapters) {
        // At the start the cache is empty and this writes nothing; the loading is then done by the
        // second pass.
        for (const auto& [key, value] : _localCache) adapter->Set(key, value, false);
        adapter->PersistData(Engine::Flush::No);
    }
    for (const Adapter& adapter : _adapters) {
        if (IsOnTrial(adapter)) continue;
        for (const std::string& key : adapter->GetKeys()) {
            const auto value = adapter->Get(key);
            if (!value) continue;
            _localCache[key] = *value;
            for (const Adapter& other : _adapters) {
                // Writing to the others at once lets the earlier back end win: if the first has 1
                // and the second 2, the second is set to 1 before its own turn comes.
                if (other != adapter) other->Set(key, *value, false);
            }
            // Raised whether or not the value changed, and once for each back end that lists the
            // key.
            FireEvent(key, *value);
        }
    }
}

void PersistencyService::CheckDataInconsistencies(const std::string& key, const StoredValue& def,
                                                  const StoredValue& value) const {
    for (const IDataStoreAdapterFuture* adapter : _futureAdapters) {
        try {
            // A key missing on trial counts as the default, just as it does in the cache. With
            // default 5, a cached 7 and nothing on trial differ, but a cached 5 agrees.
            if (!Agree(adapter->Get(key).value_or(def), value)) SendAdapterFailureEvent(key, value, *adapter);
        } catch (const std::exception& exception) {
            Log().Warn(
                "Future adapter got exception while reading: '{0}' when execution a command. Adapter: {1} Trace: {2}",
                exception.what(), NameOf(*adapter), Engine::Text::Of(exception));
        }
    }
}

void PersistencyService::SendAdapterFailureEvent(const std::string& key, const StoredValue& value,
                                                 const IDataStoreAdapterFuture& adapter) const {
    // Noted before the event is raised, so a handler that reads the same key does not set off
    // another report. The key alone counts, whichever back end differs.
    if (!_reportedKeys.insert(key).second) return;
    Engine::OrderedMap<std::string> payload = {{"adapter", adapter.Name()},
                                               {"storage_key", key},
                                               {"actual_data", ToText(value)},
                                               {"actual_data_type", std::string(TypeName(value))}};
    adapter.FillPayloadForKey(key, payload);
    OnAdapterFailed.Raise(payload);
}

}  // namespace ZazaVediv::Framework::Services::Persistence
