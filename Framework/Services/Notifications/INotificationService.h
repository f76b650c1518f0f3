#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

enum class NotificationInterval { Minute, Hour, Day, Month, Year };

// How a notification looks and whether it comes again.
struct NotificationOptions {
    std::string smallIcon;  // sprites by their paths
    std::string largeIcon;
    std::string sound;       // a file of Assets/Sounds
    bool alertOnce = false;  // coming again it makes no sound
    bool isRepeating = false;
    NotificationInterval interval = NotificationInterval::Minute;
    std::map<std::string, std::string> replacementParameters;  // "Name" fills every "{name}" of the body
};

// What can be told to the player while he does something else.
struct NotificationData {
    int id = 0;
    std::string title;
    std::string body;
    int64_t delay = 0;                           // in milliseconds, from when it is scheduled
    std::optional<NotificationOptions> options;  // the service's own when there are none
};

// Notifications that are defined once, in the section "ctx/notification" of the configuration or by code, and then
// scheduled by their id as often as they are needed. Without that section nothing works, which the log tells.
class INotificationService : public IService {
  public:
    virtual void SetDefaultOptions(NotificationOptions options) = 0;
    virtual std::optional<NotificationOptions> GetDefaultOptions() const = 0;

    // Throws when there is one of that id.
    virtual void Add(NotificationData data) = 0;
    virtual bool HasNotificationWithId(int id) const = 0;
    virtual void Remove(int id) = 0;
    virtual void RemoveAll() = 0;

    // Schedules it, with other options than its own if there are any. Throws when there is none of that id.
    virtual void Notify(int id, const std::optional<NotificationOptions>& options = std::nullopt) = 0;
    virtual void Cancel(int id) = 0;
    virtual void CancelAll() = 0;
    // Also takes back what can still be seen.
    virtual void ClearAll() = 0;
};

}  // namespace ZazaVediv::Framework
