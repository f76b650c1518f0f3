#pragma once

#include <functional>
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
        Read(name, [&](const Json& shipped) { JsonForm<T>::Read(shipped, value); });
        T changed = value;
        const auto read = [&](const Json& own) { JsonForm<T>::Read(own, changed); };
        return ReadOwn(name, read) ? changed : value;
    }

  private:
    using Reader = std::function<void(const Json&)>;
    static void Read(const std::string& name, const Reader& read);
    static bool ReadOwn(const std::string& name, const Reader& read);
};

}  // namespace Engine
