#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "Framework/Services/Analytics/IAnalyticsService.h"

namespace ZazaVediv::Framework::SDK {

struct KAConfig;
class Session;

// The types by their letters.
enum class EventType : char { Install = 'i', Login = 'l', Event = 'c', Revenue = 'r', ServerRevenue = 's' };

// One thing that happened, as the analytics server takes it and as it waits on the disk.
struct Event {
    int64_t t = 0;                 // when, in seconds since 1970
    std::optional<std::string> u;  // the installation
    std::optional<std::string> a;  // the application
    std::string e;                 // the type's letter
    EventData s;                   // the session, and how far it had come
    EventData d;                   // what belongs to the type
    std::optional<EventData> p;    // what was told about it

    FIELDS(Event, t, u, a, e, s, d, p)
};

// The value under a key, or nullptr.
const std::optional<std::string>* Find(const EventData& data, std::string_view key);
// Replaces the key's value, or adds the key at the end.
void Set(EventData& data, std::string_view key, std::optional<std::string> value);

// One encrypted line, as events wait on the disk.
std::string SerializeEvent(const Event& event);
// Nothing, with the reason in the log, when the line makes no sense.
std::optional<Event> UnserializeEvent(std::string_view line);

struct EventFactory {
    // An event at the current time. Its payload also gets the configured additions, except for keys that it has
    // already, and what the server wants to know of every event.
    static Event CreateEvent(const Session& session, EventType type, EventData details,
                             std::optional<EventData> payload, const KAConfig& config);
};

}  // namespace ZazaVediv::Framework::SDK
