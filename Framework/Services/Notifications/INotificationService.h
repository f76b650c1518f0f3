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
    // The desktop's: of two that wait with the same one only the later comes, also if the other is of the game's own
    // (Game/Services/NotificationProvider.cpp).
    int id = 0;
    std::string title;
    std::string body;
    int64_t delay = 0;                           // in milliseconds, from when it is scheduled
    std::optional<NotificationOptions> options;  // the service's own when there are none
};

// Notifications that are defined once, by code or in the configuration, and then scheduled by their id as often as they
// are needed. Its section "ctx/notification" has to be there, or nothing works, which the log tells. It may hold
// "Notifications", a list of NotificationData, and the "NotificationOptions" of those that have none.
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
