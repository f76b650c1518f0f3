#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "Engine/Core/Callback.h"
#include "Engine/Network/Http.h"

namespace ZazaVediv::Framework {

using Engine::HttpMethod;

// Who is to blame for a failure.
enum class HttpError {
    None,
    Unknown,
    Client,   // no server was reached
    Timeout,  // it took too long
    Network   // the server answered with an error, or not to the end
};

struct RequestData {
    HttpMethod method = HttpMethod::Get;
    std::string url;
    std::string body;
    Engine::HttpHeaders headers;
    bool includeHttpHeadersInCallback = false;
    std::optional<float> timeout;  // in seconds; the adapter's own when there is none
};

struct ResponseData {
    std::string body;
    Engine::HttpHeaders headers;  // only when they were asked for
    int64_t statusCode = 0;       // 0 when none came
    HttpError errorType = HttpError::None;
    std::string errorMessage;

    // The response to a request that took too long.
    static ResponseData TimeoutResponse() {
        return {.body = "Timeout", .errorType = HttpError::Timeout, .errorMessage = "Timeout"};
    }
};

using HttpResponseHandler = Engine::Callback<void(const ResponseData&)>;

// How the framework's clients talk to their servers. Every request ends in exactly one answer, on a later frame; a
// failure is an answer too.
class IHttpAdapter {
  public:
    virtual ~IHttpAdapter() = default;
    virtual void Send(RequestData request, HttpResponseHandler callback) = 0;
};

}  // namespace ZazaVediv::Framework
