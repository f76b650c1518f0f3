#pragma once

#include <functional>
#include <future>
#include <memory>
#include <optional>

#include "Framework/Core/Network/URApiAdapter.h"

namespace ZazaVediv::Framework {

// The base of the clients of the unified REST API:
//
//     Send<GetLocationResponse>(HttpMethod::Get, CreateRequest<GetLocationRequest>({.timeout = 3}), onSuccess, onFail);
class URApiInternalAbstract {
  protected:
    struct Options {
        int flags = URRequestOptionsFlags::None;
        std::shared_ptr<const JwtTokenAbstract> token;
        std::optional<float> timeout;  // the request's own when there is none
    };
    template <class Request>
    static std::shared_ptr<Request> CreateRequest(Options options = {}) {
        auto request = std::make_shared<Request>();
        request->options = options.flags;
        request->token = std::move(options.token);
        if (options.timeout) request->timeout = options.timeout;
        return request;
    }
    // With the record as its body.
    template <class Request, class Record>
    static std::shared_ptr<Request> CreateRequest(const Record& data, Options options = {}) {
        auto request = CreateRequest<Request>(std::move(options));
        request->SetBody(data);
        return request;
    }

    template <class Response>
    static void Send(HttpMethod method, std::shared_ptr<const URBaseRequest> request,
                     std::function<void(const Response&)> onSuccess, std::function<void(const URApiError&)> onFail) {
        URApiAdapter::Shared().Send<Response>(
            method, std::move(request),
            [onSuccess = std::move(onSuccess)](const Response& response, const std::string&) {
                if (onSuccess) onSuccess(response);
            },
            [onFail = std::move(onFail)](const URApiError& error, const std::string&) {
                if (onFail) onFail(error);
            });
    }
    // The same to wait for, in a routine and never by blocking. A failure is thrown as a URApiException.
    template <class Response>
    static std::future<Response> SendAsync(HttpMethod method, std::shared_ptr<const URBaseRequest> request) {
        const auto reply = std::make_shared<std::promise<Response>>();
        Send<Response>(
            method, std::move(request), [reply](const Response& response) { reply->set_value(response); },
            [reply](const URApiError& error) { reply->set_exception(std::make_exception_ptr(URApiException(error))); });
        return reply->get_future();
    }
};

}  // namespace ZazaVediv::Framework
