#pragma once

#include <map>
#include <string>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Services/Persistence/StoredValue.h"

namespace ZazaVediv::Prototype::Util {

// An older store, which keeps all values as texts. It imports them from an encrypted and signed file in the player's
// data folder, and keeps them in the device's preferences until another such file comes. "fileStore" in the settings
// has to name the key and salt with which the file was made.
class FilePersistence : public Framework::AbstractService, public Framework::IService {
  public:
    void Awake() override;
    void Destroy() override { Persist(); }

    bool HasKey(const std::string& key) const { return _dataDict.contains(key); }
    // The default stands for a missing key. A text that is no such value throws.
    int32_t GetInt(const std::string& key, int32_t def) const;
    int64_t GetLong(const std::string& key, int64_t def) const;
    float GetFloat(const std::string& key, float def) const;
    bool GetBool(const std::string& key, bool def) const;
    std::string GetString(const std::string& key, const std::string& def) const;

    // A whole number, a number, a text or yes and no. It lasts once it is flushed or persisted.
    void Set(const std::string& key, const Framework::Services::Persistence::StoredValue& value, bool flush = false);
    void Remove(const std::string& key);
    void Persist() const;

    // Called at once, and after every write of the key.
    Engine::Connection AddKeyListener(const std::string& key, Engine::Owner owner, Engine::Callback<void()> onChange);

  private:
    using Values = std::map<std::string, std::string>;

    bool TakeNewFile();
    void CheckAndRecoverFromBackup();

    Values _dataDict;
    std::string _signature;  // of the file with which they began
    std::map<std::string, Engine::Event<>> _listeners;
};

}  // namespace ZazaVediv::Prototype::Util
