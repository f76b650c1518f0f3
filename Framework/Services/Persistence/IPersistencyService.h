#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Files/Files.h"
#include "Engine/Records/Json.h"
#include "Framework/Core/IService.h"
#include "Framework/Services/Persistence/StoredValue.h"

namespace ZazaVediv::Framework::Services::Persistence {

using OnKeyChangedEvent = std::function<void(const std::string& key, const StoredValue& value)>;

// Settings and records that outlive the program, by key. A key keeps the type that it was written with: read as another
// one it gives the default, as a missing key does. A write reaches the disk when it is flushed, or with PersistData. An
// empty key and one with "||" would be lost at the next start, so writing them throws an InvalidArgument.
class IPersistencyService : public IService {
  public:
    int32_t GetInt(const std::string& key, int32_t def = 0) const { return std::get<int32_t>(Get(key, def)); }
    int64_t GetLong(const std::string& key, int64_t def = 0) const { return std::get<int64_t>(Get(key, def)); }
    float GetFloat(const std::string& key, float def = 0) const { return std::get<float>(Get(key, def)); }
    bool GetBool(const std::string& key, bool def = false) const { return std::get<bool>(Get(key, def)); }
    std::string GetString(const std::string& key, std::string def = {}) const {
        return std::get<std::string>(Get(key, std::move(def)));
    }

    void SetInt(const std::string& key, int32_t value, bool flush = false) { Set(key, value, flush); }
    void SetLong(const std::string& key, int64_t value, bool flush = false) { Set(key, value, flush); }
    void SetFloat(const std::string& key, float value, bool flush = false) { Set(key, value, flush); }
    void SetBool(const std::string& key, bool value, bool flush = false) { Set(key, value, flush); }
    void SetString(const std::string& key, std::string value, bool flush = false) { Set(key, std::move(value), flush); }

    // The text that was last saved under the key, for when somebody has spoilt it by hand since; empty when that cannot
    // be told.
    virtual std::string GetReserve(const std::string& key) const = 0;

    virtual bool HasKey(const std::string& key) const = 0;
    virtual void Remove(const std::string& key) = 0;
    virtual void DeleteAll() = 0;
    virtual std::vector<std::string> GetKeys() const = 0;
    // At the end of the frame. Flushed, all of it outlives a power cut as well.
    virtual void PersistData(Engine::Flush flush = Engine::Flush::No) = 0;
    // Done once everything has reached the disk. What the disk refuses is tried again until then.
    virtual Engine::Saving GetSaving() const = 0;

    // Called after every write of the key, also when the value stays the same.
    virtual Engine::Connection AddListener(const std::string& key, Engine::Owner owner, OnKeyChangedEvent callback) = 0;

    // A second back end disagrees with what was read; the payload tells about what.
    Engine::Event<const Engine::OrderedMap<std::string>&> OnAdapterFailed;

  protected:
    // The value if it is stored as the default's type, else the default.
    virtual StoredValue Get(const std::string& key, StoredValue def) const = 0;
    virtual void Set(const std::string& key, StoredValue value, bool flush) = 0;
};

}  // namespace ZazaVediv::Framework::Services::Persistence

namespace ZazaVediv::Framework {
using Services::Persistence::IPersistencyService;
}
