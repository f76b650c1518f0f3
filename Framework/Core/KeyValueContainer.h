#pragma once

#include <map>
#include <utility>

namespace ZazaVediv::Framework {

// A map in which the first value of a key stays, unless its writer insists.
template <class Key, class Value>
class KeyValueContainer {
  public:
    // The value, or nullptr.
    const Value* Get(const Key& key) const {
        const auto found = _dataMap.find(key);
        return found == _dataMap.end() ? nullptr : &found->second;
    }
    void Put(const Key& key, Value value, bool updateIfExists) {
        if (updateIfExists) _dataMap.insert_or_assign(key, std::move(value));
        else _dataMap.try_emplace(key, std::move(value));
    }
    void Remove(const Key& key) { _dataMap.erase(key); }
    bool Contains(const Key& key) const { return _dataMap.contains(key); }
    void Clear() { _dataMap.clear(); }
    int Count() const { return static_cast<int>(_dataMap.size()); }

  private:
    std::map<Key, Value> _dataMap;
};

}  // namespace ZazaVediv::Framework
