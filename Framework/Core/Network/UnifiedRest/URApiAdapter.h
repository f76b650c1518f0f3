#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <typeindex>

#include "Engine/Core/Callback.h"
#include "Engine/Records/Json.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Network/UnifiedRest/URBaseRequest.h"
#include "Framework/Core/Network/UnifiedRest/URBaseResponse.h"

namespace ZazaVediv::Framework {

// Sends the requests of the unified REST API and reads their replies. Each call ends in exactly one of its handlers:
// inside the call when the request cannot be sent or its reply is cached, otherwise on a later frame.
class URApiAdapter : Logs<URApiAdapter> {
  public:
    template <class Response>
    using OnSuccess = Engine::Callback<void(const Response& response, const std::string& responseText)>;
    // The text is the server's reply, or our reason where the fault is found here.
    using OnError = Engine::Callback<void(const URApiError& error, const std::string& responseText)>;

    // The one that all clients use.
    static URApiAdapter& Shared();

    // Without an adapter of its own it asks the real servers.
    explicit URApiAdapter(std::shared_ptr<IHttpAdapter> httpAdapter = nullptr);

    template <class Response>
    void Send(HttpMethod method, std::shared_ptr<const URBaseRequest> request, OnSuccess<Response> onSuccess,
              OnError onError) {
        const auto read = [](const std::string& json) -> std::unique_ptr<URBaseResponse> {
            auto response = std::make_unique<Response>();
            if constexpr (requires { response->PopulateFromJson(json); }) {
                if (!response->PopulateFromJson(json)) return nullptr;
            } else {
                Engine::ReadJson(json, *response);
            }
            return response;
        };
        const auto succeed = [onSuccess = std::move(onSuccess)](const URBaseResponse& response,
                                                                const std::string& text) {
            onSuccess(static_cast<const Response&>(response), text);
        };
        SendCall(method, {std::move(request), typeid(Response), read, succeed, std::move(onError)});
    }

    void FlushInMemoryCache() { _cachedResponse->clear(); }

  private:
    struct Call {
        std::shared_ptr<const URBaseRequest> request;
        std::type_index responseType;
        std::function<std::unique_ptr<URBaseResponse>(const std::string& json)> read;
        OnSuccess<URBaseResponse> onSuccess;
        OnError onError;

        // Nothing for a text that makes no such reply.
        std::unique_ptr<URBaseResponse> TryRead(const std::string& json) const;
        void Fail(const std::string& text, const URApiError& error) const { onError(error, text); }
        void Fail(const std::string& text, std::optional<int64_t> statusCode = {}) const {
            Fail(text, URApiError{HttpError::Unknown, "Cannot parse error response", statusCode});
        }
    };
    // The last reply of each type, shared by all callers.
    using Cache = std::map<std::type_index, ResponseData>;

    void SendCall(HttpMethod method, Call call);
    static void ProcessResponse(const Call& call, const ResponseData& response, bool isCached, Cache& cache);

    std::shared_ptr<IHttpAdapter> _httpAdapter;
    std::shared_ptr<Cache> _cachedResponse = std::make_shared<Cache>();  // shared with calls on their way
};

}  // namespace ZazaVediv::Framework
