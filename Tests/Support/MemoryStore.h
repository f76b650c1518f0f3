/*
 * Keeps settings in a sorted map in memory, so that PersistData has nothing to write out and
 * HasKey, which looks at the key alone, can be true where Get still returns the default.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Framework/Core/AbstractService.h"
#include "Framework/Services/Persistence/IPersistencyService.h"

// Settings that last as long as the test.
class MemoryStore : public ZazaVediv::Framework::AbstractService, public ZazaVediv::Framework::IPersistencyService {
  public:
    bool HasKey(const std::string& key) const override { return _values.contains(key); }
    void Remove(const std::string& key) override { _values.erase(key); }
    void DeleteAll() override { _values.clear(); }
    std::vector<std::string> GetKeys() const override;
    void PersistData() override {}

  protected:
    using StoredValue = ZazaVediv::Framework::Services::Persistence::StoredValue;
    StoredValue Get(const std::string& key, StoredValue def) const override;
    // The last write wins and may change the type held under a key; the flag has no effect.
    void Set(const std::string& key, StoredValue value, bool) override { _values[key] = std::move(value); }

  private:
    std::map<std::string, StoredValue> _values;
};
