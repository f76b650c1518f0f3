#include "Framework/Services/ServerTime/ServerTime.h"

#include "Engine/Platform/Reachability.h"
#include "Engine/Records/Json.h"
#include "Framework/Core/Network/EngineWebRequestHttpAdapter.h"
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
    const auto take = [resolve = std::move(resolve), reject = std::move(reject)](const ResponseData& reply) {
        if (reply.errorType == HttpError::Timeout) return reject("Connection time out.");
        if (reply.errorType != HttpError::None) return reject(reply.errorMessage);
        std::string text;
        try {
            text = Engine::FromJson<TimeReply>(reply.body).DateTime_24HR;
        } catch (const std::exception& error) {
            return reject(error.what());
        }
        const auto time = ReadWrittenTime(text);
        time ? resolve(*time) : reject("\"" + text + "\" is no time");
    };
    EngineWebRequestHttpAdapter(kConnectionTimeout)
        .Send({.method = postData ? HttpMethod::Post : HttpMethod::Get, .url = url, .body = postData.value_or("")},
              take);
}

}  // namespace ZazaVediv::Framework
