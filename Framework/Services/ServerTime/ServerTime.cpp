#include "Framework/Services/ServerTime/ServerTime.h"

#include "Engine/Network/Http.h"
#include "Engine/Platform/Reachability.h"
#include "Engine/Records/Json.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/WrittenTime.h"

namespace ZazaVediv::Framework {
namespace {

constexpr const char* kPath = "/handlers/GetData.ashx?action=GCTData&_=1491986664308";
constexpr int kConnectionTimeout = 5;

struct TimeReply {
    std::string DateTime_24HR;

    FIELDS(TimeReply, DateTime_24HR)
};

}  // namespace

std::string ServerTime::EndPoint() { return Servers::Get().worldTime.address + kPath; }

void ServerTime::Connect(Engine::Callback<void(Engine::DateTime)> resolve,
                         Engine::Callback<void(const std::string& reason)> reject, const std::string& url,
                         const std::optional<std::string>& postData) {
    if (Engine::CurrentReachability() == Engine::Reachability::None) return reject("No Connection.");
    const auto take = [resolve = std::move(resolve), reject = std::move(reject)](const Engine::HttpReply& reply) {
        if (reply.error == "Request timeout") return reject("Connection time out.");
        if (reply.result != Engine::HttpResult::Success) return reject(reply.error);
        std::string text;
        try {
            text = Engine::FromJson<TimeReply>(reply.body).DateTime_24HR;
        } catch (const std::exception& error) {
            return reject(error.what());
        }
        const auto time = ReadWrittenTime(text);
        time ? resolve(*time) : reject("\"" + text + "\" is no time");
    };
    Engine::Http::Send({.method = postData ? Engine::HttpMethod::Post : Engine::HttpMethod::Get,
                        .url = url,
                        .body = postData.value_or(""),
                        .timeout = kConnectionTimeout},
                       take);
}

}  // namespace ZazaVediv::Framework
