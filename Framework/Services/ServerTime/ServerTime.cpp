#include "Framework/Services/ServerTime/ServerTime.h"

#include <ctime>

#include "Engine/Network/Http.h"
#include "Engine/Platform/Reachability.h"
#include "Engine/Records/Json.h"
#include "Framework/Core/Network/Servers.h"

namespace ZazaVediv::Framework {
namespace {

constexpr const char* kPath = "/handlers/GetData.ashx?action=GCTData&_=1491986664308";
constexpr int kConnectionTimeout = 5;

struct TimeReply {
    std::string DateTime_24HR;

    FIELDS(TimeReply, DateTime_24HR)
};

// "2024-03-31 13:05:00", or as clocks in English write it.
Engine::DateTime ParseTime(const std::string& json) {
    const std::string text = Engine::FromJson<TimeReply>(json).DateTime_24HR;
    if (const auto time = Engine::DateTime::FromIso(text)) return *time;
    for (const std::string date : {"%m/%d/%Y", "%d %B %Y", "%A, %d %B %Y"}) {
        for (const char* clock : {"", " %H:%M:%S", " %H:%M", " %I:%M:%S %p", " %I:%M %p"}) {
            std::tm parts{};
            const char* end = strptime(text.c_str(), (date + clock).c_str(), &parts);
            if (!end || *end) continue;
            char iso[32];
            std::strftime(iso, sizeof iso, "%FT%T", &parts);
            if (const auto time = Engine::DateTime::FromIso(iso)) return *time;  // nothing for 30 February
        }
    }
    throw Engine::FormatError("\"" + text + "\" is no time");
}

}  // namespace

std::string ServerTime::EndPoint() { return Servers::Get().worldTime.address + kPath; }

void ServerTime::Connect(Engine::Callback<void(Engine::DateTime)> resolve,
                         Engine::Callback<void(const std::string& reason)> reject, const std::string& url,
                         const std::optional<std::string>& postData) {
    if (Engine::CurrentReachability() == Engine::Reachability::None) return reject("No Connection.");
    const auto take = [resolve = std::move(resolve), reject = std::move(reject)](const Engine::HttpReply& reply) {
        if (reply.result != Engine::HttpResult::Success) return reject(reply.error);
        Engine::DateTime time;
        try {
            time = ParseTime(reply.body);
        } catch (const std::exception& error) {
            return reject(error.what());
        }
        resolve(time);
    };
    Engine::Http::Send({.method = postData ? Engine::HttpMethod::Post : Engine::HttpMethod::Get,
                        .url = url,
                        .body = postData.value_or(""),
                        .timeout = kConnectionTimeout},
                       take);
}

}  // namespace ZazaVediv::Framework
