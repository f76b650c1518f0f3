#pragma once

#include <string>

#include "Engine/Core/Callback.h"
#include "Framework/Core/Network/SignedRest/AbstractApiAdapter.h"
#include "Framework/Core/Network/SignedRest/RestBaseRequest.h"

namespace ZazaVediv::Framework {

// The older base of the clients for signed JSON: its handlers also get the reply as it came, and every request says
// that it comes from Android. New clients take AbstractApiAdapter.
class AbstractRestAdapter : protected AbstractApiAdapter {
  protected:
    template <class Response>
    struct InternalHandlers {
        Engine::Callback<void(const Response&, const std::string& rawBody)> onSuccess;
        Engine::Callback<void(const RestErrorResponse&, const std::string& rawBody)> onError;
        bool skipValidation = false;
    };

    using AbstractApiAdapter::AbstractApiAdapter;

    template <class Response>
    void DoHttpAdapterGET(const std::string& path, InternalHandlers<Response> handlers) {
        Get<Response>(path, {}, WithRawBody(std::move(handlers)));
    }
    template <class Response, class Request>
    void DoHttpAdapterPOST(Request request, const std::string& path, InternalHandlers<Response> handlers) {
        request.platform = "android";
        Post<Response>(request, path, WithRawBody(std::move(handlers)));
    }

  private:
    template <class Response>
    static Handlers<Response> WithRawBody(InternalHandlers<Response> handlers) {
        const auto withRawBody = [](auto handler) {
            return [handler = std::move(handler)](const auto& response) { handler(response, response.rawResponse); };
        };
        return {withRawBody(std::move(handlers.onSuccess)), withRawBody(std::move(handlers.onError)),
                handlers.skipValidation};
    }
};

}  // namespace ZazaVediv::Framework
