#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/Network/UnifiedRest/URApiAdapter.h"

namespace ZazaVediv::Framework {

// What one call adds to its endpoint.
struct URApiCall {
    std::string body = {};  // JSON
    std::shared_ptr<const JwtTokenAbstract> token = nullptr;
    std::vector<URParameter> parameters = {};
};

// An endpoint of the unified REST API, and the record of its reply. Clients are tables of these:
//
//     constexpr URApiEndpoint<QPostQidsMapResponse> kQidsMap{&Servers::publicApi, HttpMethod::Post, "/qids/map"};
//     ...
//     kQidsMap.Send({Engine::ToJson(data)}, onSuccess, onFail);
template <class Response>
struct URApiEndpoint {
    Server Servers::*server;
    HttpMethod method;
    const char* path;
    int options = URRequestOptionsFlags::None;
    float timeout = 20;

    // Exactly one of the two is called, once; inside the call when the reply is cached or the request is invalid.
    void Send(URApiCall call, Engine::Callback<void(const Response&)> onSuccess,
              Engine::Callback<void(const URApiError&)> onFail) const;
};

// The request that a call makes. It is invalid when a value for its path is missing.
class URApiEndpointRequest : public URBaseRequest {
  public:
    URApiEndpointRequest(const Server& server, std::string path, URApiCall call);
    std::string BaseUrl() const override { return _address; }
    std::string UrlPath() const override { return _path; }
    std::vector<URParameter> Parameters() const override { return _parameters; }
    bool Validate(std::string& errorMessage) const override;

  private:
    std::string _address;
    std::string _path;
    std::vector<URParameter> _parameters;
};

template <class Response>
void URApiEndpoint<Response>::Send(URApiCall call, Engine::Callback<void(const Response&)> onSuccess,
                                   Engine::Callback<void(const URApiError&)> onFail) const {
    const auto request = std::make_shared<URApiEndpointRequest>(Servers::Get().*server, path, std::move(call));
    request->options = options;
    request->timeout = timeout;
    URApiAdapter::Shared().Send<Response>(
        method, request,
        [onSuccess = std::move(onSuccess)](const Response& response, const std::string&) { onSuccess(response); },
        [onFail = std::move(onFail)](const URApiError& error, const std::string&) { onFail(error); });
}

}  // namespace ZazaVediv::Framework
