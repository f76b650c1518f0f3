#pragma once

#include <functional>
#include <memory>
#include <string>

#include "Engine/Core/Callback.h"
#include "Engine/Records/Json.h"
#include "Framework/Core/Network/IHttpAdapter.h"
#include "Framework/Core/Network/SignedRest/RestAdapterData.h"
#include "Framework/Core/Network/SignedRest/RestBaseResponse.h"

namespace ZazaVediv::Framework {

class Logger;

// The base of the clients that talk to the maker's servers in signed JSON. Each operation gives its path and the record
// of its reply, and ends in exactly one of its handlers:
//
//     Get<GetPublicIpResponse>("/ip", {}, {onSuccess, onError});
//     Post<TransfersResponse>(request, "/transfers", {onSuccess, onError}, {{"Authorization", "Bearer " + token}});
//
// Without a path, or without a server for the environment, it throws.
class AbstractApiAdapter {
  public:
    template <class Response>
    struct Handlers {
        Engine::Callback<void(const Response&)> onSuccess;
        Engine::Callback<void(const RestErrorResponse&)> onError;
        bool skipValidation = false;  // accepts a reply without a valid signature
    };

    virtual ~AbstractApiAdapter() = default;

  protected:
    AbstractApiAdapter(RestAdapterData adapterData, std::shared_ptr<IHttpAdapter> httpAdapter);

    template <class Response>
    void Get(const std::string& path, const Engine::OrderedMap<std::string>& parameters, Handlers<Response> handlers) {
        Send(path, parameters, {.method = HttpMethod::Get}, ForAnyRecord(std::move(handlers)));
    }
    template <class Response, class Request>
    void Post(const Request& request, const std::string& path, Handlers<Response> handlers,
              Engine::HttpHeaders headers = {}) {
        Send(path, {}, {.method = HttpMethod::Post, .body = Engine::ToJson(request), .headers = std::move(headers)},
             ForAnyRecord(std::move(handlers)));
    }
    template <class Response, class Request>
    void Put(const Request& request, const std::string& path, Handlers<Response> handlers) {
        Send(path, {}, {.method = HttpMethod::Put, .body = Engine::ToJson(request)}, ForAnyRecord(std::move(handlers)));
    }

  private:
    struct AnyHandlers : Handlers<RestBaseResponse> {
        std::function<std::unique_ptr<RestBaseResponse>(const std::string& json)> read;
    };
    template <class Response>
    static AnyHandlers ForAnyRecord(Handlers<Response> handlers) {
        const auto onSuccess = [handler = std::move(handlers.onSuccess)](const RestBaseResponse& response) {
            handler(static_cast<const Response&>(response));
        };
        const auto read = [](const std::string& json) {
            auto response = std::make_unique<Response>();
            Engine::ReadJson(json, *response);
            return response;
        };
        return {{onSuccess, std::move(handlers.onError), handlers.skipValidation}, read};
    }

    void Send(const std::string& path, const Engine::OrderedMap<std::string>& parameters, RequestData request,
              AnyHandlers handlers);
    static void ProcessResponse(const Logger& log, const RestAdapterData& adapterData, const std::string& url,
                                const ResponseData& response, const AnyHandlers& handlers);

    const std::shared_ptr<const RestAdapterData> _adapterData;  // shared with requests on their way
    const std::shared_ptr<IHttpAdapter> _httpAdapter;
};

}  // namespace ZazaVediv::Framework
