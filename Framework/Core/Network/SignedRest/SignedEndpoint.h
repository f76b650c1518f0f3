#pragma once

#include <memory>

#include "Engine/Core/Callback.h"
#include "Framework/Core/Network/EngineWebRequestHttpAdapter.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/Network/SignedRest/AbstractApiAdapter.h"
#include "Framework/Core/Network/SignedRest/RestUtils.h"

namespace ZazaVediv::Framework {

// A server that is asked in signed JSON.
struct SignedApi {
    Server Servers::*server;
    const char* serviceModuleName;  // for the log
    const char* sdkVersion;
    float timeout;  // in seconds
};

// An endpoint of such a server, and the record of its reply. Clients are tables of these:
//
//     constexpr SignedEndpoint<RedeemGiftResponse> kRedeemGift{kCRMApi, "/redeem/gift"};
//     ...
//     kRedeemGift.Post(request, onSuccess, onError);
template <class Response>
struct SignedEndpoint {
    SignedApi api;
    const char* path;
    bool isProved = true;  // whether the reply has to be signed

    // Exactly one of the two is called, once, on a later frame. A reply that is incomplete or has no valid signature is
    // an error.
    template <class Request>
    void Post(const Request& request, Engine::Callback<void(const Response&)> onSuccess,
              Engine::Callback<void(const RestErrorResponse&)> onError, Engine::HttpHeaders headers = {}) const {
        const auto check = [onSuccess = std::move(onSuccess), onError](const Response& response) {
            if (response.Validate()) return onSuccess(response);
            onError(RestUtils::CreateGenericResponseParseError("the response is incomplete"));
        };
        Adapter(api).template Post<Response>(request, path, {check, onError, !isProved}, std::move(headers));
    }

  private:
    struct Adapter : AbstractApiAdapter {
        explicit Adapter(const SignedApi& api) : Adapter(api, Servers::Get().*api.server) {}
        Adapter(const SignedApi& api, const Server& server)
            : AbstractApiAdapter({.serviceModuleName = api.serviceModuleName,
                                  .sdkVersion = api.sdkVersion,
                                  .sharedSecretKey = server.secret,
                                  .urlMapping = {{ApplicationInfo::Environment(), server.address}},
                                  .needsStatus = true},
                                 std::make_shared<EngineWebRequestHttpAdapter>(api.timeout)) {}
        using AbstractApiAdapter::Post;
    };
};

}  // namespace ZazaVediv::Framework
