/*
 * Reads a map-backed settings store: keys come out sorted, and a value only if it has the
 * default's type.
 */
#include "Tests/Support/MemoryStore.h"

std::vector<std::string> MemoryStore::GetKeys() const {
    std::vector<std::string> keys;
    for (const auto& [key, value] : _values) keys.push_back(key);
    return keys;
}

MemoryStore::StoredValue MemoryStore::Get(const std::string& key, StoredValue def) const {
    const auto found = _values.find(key);
    return found != _values.end() && found->second.index() == def.index() ? found->second : def;
}
