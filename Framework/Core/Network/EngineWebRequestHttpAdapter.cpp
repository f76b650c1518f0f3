/*
 * Passes requests on to the engine's HTTP and translates its replies into the response and error
 * kinds of the adapter interface.
 */
#include "Framework/Core/Network/EngineWebRequestHttpAdapter.h"

#include <cmath>

namespace ZazaVediv::Framework {
namespace {

// A connection error counts as a timeout only if its text contains "Request timeout", in exactly
// that case.
HttpError ErrorOf(const Engine::HttpReply& reply) {
    switch (reply.result) {
        case Engine::HttpResult::Success: return HttpError::None;
        case Engine::HttpResult::ConnectionError:
            return reply.error.find("Request timeout") != std::string::npos ? HttpError::Timeout : HttpError::Client;
        default: return HttpError::Network;
    }
}

}  // namespace

void EngineWebRequestHttpAdapter::Send(RequestData request, HttpResponseHandler callback) {
    // The request's own timeout goes before the adapter's; 2.5 becomes 3.
    const int timeout = static_cast<int>(std::ceil(request.timeout.value_or(_timeoutSeconds)));
    const bool withHeaders = request.includeHttpHeadersInCallback;
    Engine::Http::Send(
        {request.method, std::move(request.url), std::move(request.headers), std::move(request.body), timeout},
        [callback = std::move(callback), withHeaders](Engine::HttpReply reply) {
            if (!withHeaders) reply.headers.clear();
            // Must come before the next line, which moves away the error text that ErrorOf
            // searches.
            const HttpError error = ErrorOf(reply);
            callback({std::move(reply.body), std::move(reply.headers), reply.status, error, std::move(reply.error)});
        });
}

}  // namespace ZazaVediv::Framework
