/*
 * Turns the steps of the A/B test service into HTTP calls: registering a player, telling the
 * server the status of a test, and asking for that status. The two posts carry a request built
 * from the user's id and the version constant, while the status query is a GET that sends the
 * game's version. Each call hands its handlers on to the base class, and the adapter keeps no
 * state of its own between calls.
 */
#include "Framework/Services/ABTest/KestABTestApiAdapter.h"

#include "Engine/Core/Text.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Network/EngineWebRequestHttpAdapter.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/Network/SignedRest/RestBaseRequest.h"

namespace ZazaVediv::Framework {
namespace {

constexpr const char* kABTestVersion = "4.3.0";

struct RegisterRequest : RestBaseRequest {
    using RestBaseRequest::RestBaseRequest;
    std::string type;
    FIELDS_AND_BASE(RegisterRequest, RestBaseRequest, type)
};

struct NotifyStatusRequest : RestBaseRequest {
    using RestBaseRequest::RestBaseRequest;
    std::string testInstanceStatus;
    std::optional<std::string> reason;
    FIELDS_AND_BASE(NotifyStatusRequest, RestBaseRequest, testInstanceStatus, reason)
};

// Without a configured number the limit is 15. It is read once, while the adapter is being built,
// so a later change of the configuration does not reach an adapter that already exists.
float Timeout() {
    const float* seconds = Context::GetInstance().GetData("ctx/abservice", "abservicetimeoutvalue").As<float>();
    return seconds ? *seconds : 15;
}

// The key comes from outside, so it must not lead anywhere else.
std::string PathOf(const std::string& testKey) { return "/test/" + Engine::Text::UrlEscaped(testKey); }

}  // namespace

// The mapping has one entry, for the environment that is current at construction.
KestABTestApiAdapter::KestABTestApiAdapter()
    : AbstractApiAdapter({.serviceModuleName = "AB-API",
                          .sdkVersion = kABTestVersion,
                          .urlMapping = {{ApplicationInfo::Environment(), Servers::Get().abTests.address}}},
                         std::make_shared<EngineWebRequestHttpAdapter>(Timeout())) {}

void KestABTestApiAdapter::Register(const std::string& userId, bool isNewUser, Handlers<RegisterResponse> handlers) {
    RegisterRequest request(userId, kABTestVersion);
    request.type = isNewUser ? "NEW_USER" : "EXISTING_USER";
    // Each method sets this itself, whatever the caller passed, because the reply types name no
    // signed fields to check. A new call to this server needs the same line.
    handlers.skipValidation = true;
    Post(request, "/register", std::move(handlers));
}

void KestABTestApiAdapter::NotifyStatus(const std::string& userId, const std::string& testKey,
                                        const std::string& testInstanceStatus, std::optional<std::string> reason,
                                        Handlers<NotifyStatusResponse> handlers) {
    NotifyStatusRequest request(userId, kABTestVersion);
    request.testInstanceStatus = testInstanceStatus;
    request.reason = std::move(reason);
    handlers.skipValidation = true;
    Post(request, PathOf(testKey) + "/notify-status", std::move(handlers));
}

void KestABTestApiAdapter::GetTestStatus(const std::string& testKey, Handlers<GetTestStatusResponse> handlers) {
    handlers.skipValidation = true;
    Get(PathOf(testKey), {{"appVersion", ApplicationInfo::Version()}}, std::move(handlers));
}

}  // namespace ZazaVediv::Framework
