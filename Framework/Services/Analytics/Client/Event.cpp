#include "Framework/Services/Analytics/Client/Event.h"

#include <algorithm>
#include <set>

#include "Engine/Core/Text.h"
#include "Framework/Core/Cryptography/RijndaelConverter.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Analytics/Client/ClientFiles.h"
#include "Framework/Services/Analytics/Client/KAConfig.h"
#include "Framework/Services/Analytics/Client/Session.h"

namespace ZazaVediv::Framework::SDK {
namespace {

constexpr auto kKey = [](const EventData::value_type& row) -> std::string_view { return row.first; };

// Once a run: what collides, collides in most events.
void WarnOfCollision(const std::string& key) {
    static std::set<std::string> known;
    if (!known.insert(key).second) return;
    Logger::Of<EventFactory>().Warn("Key collusion on key: " + key +
                                    ". Ignoring payload addition, continue with parameter provided.");
}

}  // namespace

const std::optional<std::string>* Find(const EventData& data, std::string_view key) {
    const auto row = std::ranges::find(data, key, kKey);
    return row == data.end() ? nullptr : &row->second;
}

void Set(EventData& data, std::string_view key, std::optional<std::string> value) {
    const auto row = std::ranges::find(data, key, kKey);
    if (row == data.end()) data.emplace_back(key, std::move(value));
    else row->second = std::move(value);
}

std::string SerializeEvent(const Event& event) { return ClientFiles::Cipher().Encrypt(Engine::ToJson(event)); }

std::optional<Event> UnserializeEvent(std::string_view line) {
    try {
        return Engine::FromJson<Event>(ClientFiles::Cipher().Decrypt(Engine::Text::Trim(line)));
    } catch (const std::exception& exception) {
        Logger::Of<Event>().Error("Failed to load from buffer", exception);
        return std::nullopt;
    }
}

Event EventFactory::CreateEvent(const Session& session, EventType type, EventData details,
                                std::optional<EventData> payload, const KAConfig& config) {
    Event event{.t = GetTime(), .u = config.userUniqueId, .a = config.applicationId};
    event.e = static_cast<char>(type);
    event.s = {{"i", std::to_string(session.GetIndex())}, {"st", std::to_string(event.t - session.GetStart())}};
    event.d = std::move(details);
    event.p = std::move(payload);
    if (!event.p) return event;
    for (const auto& [key, value] : config.payloadAdditions) {
        if (!Find(*event.p, key)) event.p->emplace_back(key, value());
        else WarnOfCollision(key);
    }
    Set(*event.p, "o", "1");
    Set(*event.p, "t", std::to_string(event.t));
    return event;
}

}  // namespace ZazaVediv::Framework::SDK
