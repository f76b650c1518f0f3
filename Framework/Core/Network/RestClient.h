#pragma once

#include <utility>

#include "Framework/Core/Network/AbstractApiAdapter.h"
#include "Framework/Core/Network/RestUtils.h"

namespace ZazaVediv::Framework {

// Something that a server does: where, on which request, and with which reply.
template <class RequestType, class ResponseType>
struct RestOperation {
    using Request = RequestType;
    using Response = ResponseType;

    const char* path;
    bool isProved = false;  // whether the reply has to prove that it comes from the server
};

// A client whose operations are a table:
//
//     constexpr RestOperation<ReportRequest, ReportReply> kReportUser{"/user/report"};
//     ...
//     _client.Send(kReportUser, request, onSuccess, onError);
class RestClient : public AbstractApiAdapter {
  public:
    RestClient(RestAdapterData data, std::shared_ptr<IHttpAdapter> http)
        : AbstractApiAdapter(std::move(data), std::move(http)) {}

    // Exactly one of the handlers is called, on a later frame. An incomplete reply is an error, proved or not.
    template <class Operation>
    void Send(const Operation& operation, const typename Operation::Request& request,
              std::function<void(const typename Operation::Response&)> onSuccess,
              std::function<void(const RestErrorResponse&)> onError, Engine::HttpHeaders headers = {}) {
        using Response = typename Operation::Response;
        const auto check = [onSuccess = std::move(onSuccess), onError](const Response& response) {
            if (response.Validate()) return onSuccess(response);
            onError(RestUtils::CreateGenericResponseParseError("the response is incomplete"));
        };
        Post<Response>(request, operation.path, {check, onError, !operation.isProved}, std::move(headers));
    }
};

}  // namespace ZazaVediv::Framework
