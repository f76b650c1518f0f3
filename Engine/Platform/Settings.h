#pragma once

#include <string>

#include "Engine/Records/Json.h"

namespace Engine {

// Hosts, ids and keys, out of Assets/settings.json. A file settings.json in the player's configuration folder changes
// what it names and leaves the rest:
//
//     struct MapSettings { std::string host; float timeout = 5; ... };
//     const auto settings = Settings::Get<MapSettings>("map");
//
// A record whose fields can be of the right type and still make no sense has a function Check() const, which throws
// then.
class Settings {
  public:
    // A record or plain value. One that is unreadable or makes no sense throws an error that names file and field;
    // if it is the player's, that is logged, and the shipped one stands.
    template <class T>
    static T Get(const std::string& name) {
        const Kind kind{Detail::kForm<T>, [](const void* value) {
                            if constexpr (requires(const T& record) { record.Check(); }) {
                                static_cast<const T*>(value)->Check();
                            }
                        }};
        T value{};
        Read(name, kind, &value);
        T changed = value;
        return ReadOwn(name, kind, &changed) ? changed : value;
    }

  private:
    struct Kind {
        const Detail::Form& form;
        void (*check)(const void* value);
    };
    static void Read(const std::string& name, const Kind& kind, void* value);
    static bool ReadOwn(const std::string& name, const Kind& kind, void* value);
    static void Check(const std::string& name, const Kind& kind, const void* value);
};

}  // namespace Engine
