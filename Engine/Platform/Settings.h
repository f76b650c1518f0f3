#pragma once

#include <string>

#include "Engine/Records/Json.h"

namespace Engine {

// Hosts, ids and keys, out of Assets/settings.json. A file settings.json in the player's configuration folder changes
// what it names and leaves the rest:
//
//     struct MapSettings { std::string host; float timeout = 5; ... };
//     const auto settings = Settings::Get<MapSettings>("map");
class Settings {
  public:
    // A record or plain value. An unreadable one throws an error that names file and field; one that the player spoiled
    // is logged, and the shipped one stands.
    template <class T>
    static T Get(const std::string& name) {
        T value{};
        Read(name, Detail::kForm<T>, &value);
        T changed = value;
        return ReadOwn(name, Detail::kForm<T>, &changed) ? changed : value;
    }

  private:
    static void Read(const std::string& name, const Detail::Form& form, void* value);
    static bool ReadOwn(const std::string& name, const Detail::Form& form, void* value);
};

}  // namespace Engine
