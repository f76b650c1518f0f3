#include "Framework/Services/Persistence/Adapters/DevicePrefsAdapter.h"

#include <algorithm>

#include "Engine/Core/Text.h"

namespace ZazaVediv::Framework::Services::Persistence::Adapters {
namespace {

using Entry = Engine::PreferenceStore::Entry;

constexpr size_t kInt = 0, kLong = 1, kFloat = 2, kString = 3, kBool = 4;  // places in StoredValue
constexpr const char* kIndexNames[] = {"database_int_Keys", "database_long_Keys", "database_float_Keys",
                                       "database_string_Keys", "database_bool_Keys"};
constexpr std::string_view kDelimiter = "||";

// A value that has no entry kind of its own becomes a text of three parts: "42#T#System.Int64#T#Core, Version=...". The
// last one is there for older readers only.
constexpr std::string_view kTypeDelimiter = "#T#";
constexpr std::string_view kLibrary = "Core, Version=1.0.0.0, Culture=neutral, PublicKeyToken=null";

std::string SerializeObject(const StoredValue& value) {
    std::string text = ToText(value);
    for (const std::string_view part : {TypeName(value), kLibrary}) text.append(kTypeDelimiter).append(part);
    return text;
}

// Nothing for a text that was not made that way, whatever it holds.
std::optional<StoredValue> DeserializeObject(std::string_view text) {
    const size_t library = text.rfind(kTypeDelimiter);
    if (library == std::string_view::npos || library < kTypeDelimiter.size()) return std::nullopt;
    const size_t type = text.rfind(kTypeDelimiter, library - kTypeDelimiter.size());
    if (type == std::string_view::npos) return std::nullopt;

    const size_t nameStart = type + kTypeDelimiter.size();
    const std::string_view name = text.substr(nameStart, library - nameStart);
    const std::string_view value = text.substr(0, type);
    if (name == TypeName(std::string())) return std::string(value);
    if (name == TypeName(int64_t{})) {
        if (const auto number = Engine::Text::ToInteger(value)) return *number;
    }
    return std::nullopt;
}

// The entry in which the device keeps the value.
Entry ToEntry(const StoredValue& value, bool onlyUseStrings) {
    if (onlyUseStrings && value.index() != kLong && value.index() != kString) return ToText(value);
    switch (value.index()) {
        case kInt: return std::get<int32_t>(value);
        case kFloat: return std::get<float>(value);
        case kBool: return std::get<bool>(value) ? 1 : 0;
        case kLong: return SerializeObject(value);
        default: break;
    }
    // A text that looks like one of ours is wrapped, so that it comes back as it was.
    const auto& text = std::get<std::string>(value);
    return DeserializeObject(text) ? SerializeObject(value) : text;
}

// The type with which the value of a listed key was written. The entry's own type tells it, except for a whole number,
// which may be a bool, and for texts when all types are stored as texts. Then the list that names the key decides.
size_t TypeOf(const Entry& entry, size_t listedAs, bool onlyUseStrings) {
    if (std::holds_alternative<std::string>(entry)) return onlyUseStrings || listedAs == kLong ? listedAs : kString;
    if (std::holds_alternative<float>(entry)) return kFloat;
    return listedAs == kBool ? kBool : kInt;
}

}  // namespace

DevicePrefsAdapter::DevicePrefsAdapter(Engine::PreferenceStore& store, std::string prefix, bool onlyUseStrings)
    : _store(store), _prefix(std::move(prefix)), _onlyUseStrings(onlyUseStrings) {
    ReadKeys();
}

void DevicePrefsAdapter::ReadKeys() {
    for (size_t index = 0; index < _keys.size(); ++index) {
        std::string rest = _store.GetString(_prefix + kIndexNames[index]);
        while (!rest.empty()) {
            const size_t end = std::min(rest.find(kDelimiter), rest.size());
            const std::string key = rest.substr(0, end);
            rest.erase(0, end + kDelimiter.size());
            const Entry* entry = _store.Find(_prefix + key);
            if (key.empty() || !entry || _typeLookupTable.contains(key)) continue;
            AddKey(TypeOf(*entry, index, _onlyUseStrings), key);
        }
    }
}

void DevicePrefsAdapter::WriteKeys() {
    for (size_t index = 0; index < _keys.size(); ++index) {
        if (_keys[index].empty()) _store.Delete(_prefix + kIndexNames[index]);
        else _store.SetString(_prefix + kIndexNames[index], Engine::Text::Join(_keys[index], kDelimiter));
    }
}

void DevicePrefsAdapter::AddKey(size_t index, const std::string& key) {
    const auto [known, isNew] = _typeLookupTable.try_emplace(key, index);
    if (!isNew && known->second == index) return;
    if (!isNew) std::erase(_keys[known->second], key);
    known->second = index;
    _keys[index].push_back(key);
}

// The index entries join the keys with the delimiter, and must come apart at the same places.
bool DevicePrefsAdapter::IsKey(const std::string& key) {
    const bool comesApart = !key.empty() && key.find(kDelimiter) == key.npos && key.back() != kDelimiter[0];
    return comesApart && std::ranges::find(kIndexNames, key) == std::end(kIndexNames);
}

void DevicePrefsAdapter::Set(const std::string& key, const StoredValue& value, bool flush) {
    AddKey(value.index() == kLong ? kString : value.index(), key);
    _store.Set(_prefix + key, ToEntry(value, _onlyUseStrings));
    if (flush) PersistData(Engine::Flush::No);
}

std::optional<StoredValue> DevicePrefsAdapter::ToValue(const std::string& key, const Entry* entry) const {
    if (!entry) return std::nullopt;
    if (const auto* text = std::get_if<std::string>(entry)) return FromText(key, *text);
    if (const auto* number = std::get_if<float>(entry)) return *number;
    const int32_t number = std::get<int32_t>(*entry);
    const auto type = _typeLookupTable.find(key);
    if (type != _typeLookupTable.end() && type->second == kBool) return number == 1;
    return number;
}

std::optional<StoredValue> DevicePrefsAdapter::FromText(const std::string& key, const std::string& text) const {
    const auto known = _typeLookupTable.find(key);
    const size_t type = _onlyUseStrings && known != _typeLookupTable.end() ? known->second : kString;
    if (type == kBool) return text == ToText(true);
    if (type == kInt) {
        if (const auto number = Engine::Text::ToInteger(text)) return static_cast<int32_t>(*number);
    }
    if (type == kFloat) {
        if (const auto number = Engine::Text::ToNumber(text)) return static_cast<float>(*number);
    }
    return DeserializeObject(text).value_or(text);
}

void DevicePrefsAdapter::Remove(const std::string& key) {
    const auto type = _typeLookupTable.find(key);
    if (type != _typeLookupTable.end()) {
        std::erase(_keys[type->second], key);
        _typeLookupTable.erase(type);
    }
    _store.Delete(_prefix + key);
}

void DevicePrefsAdapter::DeleteAll() {
    _keys = {};
    _typeLookupTable.clear();
    _store.DeleteAll();
}

std::vector<std::string> DevicePrefsAdapter::GetKeys() const {
    std::vector<std::string> all;
    for (const auto& keys : _keys) all.insert(all.end(), keys.begin(), keys.end());
    return all;
}

void DevicePrefsAdapter::PersistData(Engine::Flush flush) {
    WriteKeys();
    _store.Save(flush);
}

}  // namespace ZazaVediv::Framework::Services::Persistence::Adapters
