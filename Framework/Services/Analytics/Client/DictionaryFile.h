#pragma once

#include <cstdint>
#include <string>

#include "Engine/Records/Json.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework::SDK {

// A few values that the analytics client remembers between the runs. A second file signs them: values that somebody
// changed by hand are forgotten at the next start.
class DictionaryFile : Logs<DictionaryFile> {
  public:
    // Reads what there is.
    explicit DictionaryFile(std::string path);

    bool HasKey(const std::string& key) const { return Find(key) != nullptr; }
    // 0 when there is no such number.
    int64_t GetLong(const std::string& key) const;
    // These reach the disk with the next Write.
    void Set(const std::string& key, std::string text);
    void Remove(const std::string& key);
    void Write();

  private:
    bool Load();
    std::string SignatureOf(const std::string& text) const;
    std::string SignaturePath() const { return _path + ".signature"; }
    const std::string* Find(const std::string& key) const;

    const std::string _path;
    const std::string _salt;
    Engine::OrderedMap<std::string> _data;
    std::string _signature;  // of what is on the disk
};

}  // namespace ZazaVediv::Framework::SDK
