#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

namespace Engine {

// Stands in for a phone's attribution SDK, which finds out which ad brought the player. Nothing leaves the machine: the
// installation gets a random id, and events are accepted but not sent.
class InstallAttribution {
  public:
    // Where the player came from, or which link opened the program, as JSON texts. They may come on any thread.
    struct Listener {
        std::function<void(const std::string& json)> onConversionDataSuccess;
        std::function<void(const std::string& json)> onAppOpenAttribution;
    };
    using Values = std::map<std::string, std::string>;

    static void Start(const std::string& developerKey, Listener listener);
    static void SetCustomerUserId(const std::string& userId);
    static void SendEvent(const std::string& name, const Values& values);
    // None until it has started.
    static std::optional<std::string> InstallId();

    // For tests: who listens, and the last event.
    static inline Listener listener;
    static inline std::string lastEvent;
    static inline Values lastValues;
};

}  // namespace Engine
