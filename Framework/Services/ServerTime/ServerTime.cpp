#include "Framework/Services/ServerTime/ServerTime.h"

#include <iomanip>
#include <sstream>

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

// "2024-03-31 13:05:00" or "03/31/2024 13:05:00".
Engine::DateTime ParseTime(const std::string& json) {
    const std::string text = Engine::FromJson<TimeReply>(json).DateTime_24HR;
    if (const auto time = Engine::DateTime::FromIso(text)) return *time;
    std::tm time{};
    std::istringstream in(text);
    in >> std::get_time(&time, "%m/%d/%Y %H:%M:%S");
    if (!in) throw Engine::FormatError("\"" + text + "\" is no time");
    return {{time.tm_year + 1900, time.tm_mon + 1, time.tm_mday, time.tm_hour, time.tm_min, time.tm_sec},
            Engine::DateTime::Kind::Unspecified};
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
