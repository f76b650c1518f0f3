#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "Engine/Platform/PreferenceStore.h"
#include "Framework/Services/Persistence/Adapters/IDataStoreAdapter.h"

namespace ZazaVediv::Framework::Services::Persistence::Adapters {

// Keeps values in the device's preferences, one entry each. Beside them lie five index entries, one for each type of
// value, by which the keys are found again at the next start.
class DevicePrefsAdapter : public IDataStoreAdapter {
  public:
    // The names of its entries begin with the prefix. For preferences that hold nothing but texts, every value can be
    // written as one: 5 as "5", yes as "True".
    explicit DevicePrefsAdapter(Engine::PreferenceStore& store = Engine::PreferenceStore::Instance(),
                                std::string prefix = {}, bool onlyUseStrings = false);

    static bool IsKey(const std::string& key);
    bool CanHold(const std::string& key) const override { return IsKey(key); }
    void Set(const std::string& key, const StoredValue& value, bool flush) override;
    std::optional<StoredValue> Get(const std::string& key) const override {
        return ToValue(key, _store.Find(_prefix + key));
    }
    std::optional<StoredValue> GetFromReserve(const std::string& key) const override {
        return ToValue(key, _store.FindInReserve(_prefix + key));
    }
    void Remove(const std::string& key) override;
    // Empties the device's preferences, whoever made the entries.
    void DeleteAll() override;
    std::vector<std::string> GetKeys() const override;
    void PersistData(Engine::Flush flush) override;
    Engine::Saving GetSaving() const override { return _store.GetSaving(); }

  private:
    void ReadKeys();
    void WriteKeys();
    void AddKey(size_t index, const std::string& key);
    std::optional<StoredValue> ToValue(const std::string& key, const Engine::PreferenceStore::Entry* entry) const;
    std::optional<StoredValue> FromText(const std::string& key, const std::string& text) const;

    Engine::PreferenceStore& _store;
    const std::string _prefix;
    const bool _onlyUseStrings;
    // Both by the type's place in StoredValue.
    std::array<std::vector<std::string>, std::variant_size_v<StoredValue>> _keys;
    std::map<std::string, size_t> _typeLookupTable;
};

}  // namespace ZazaVediv::Framework::Services::Persistence::Adapters
