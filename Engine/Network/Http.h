#pragma once

#include <cstddef>
#include <map>
#include <string>
#include <string_view>

#include "Engine/Core/Callback.h"

namespace Engine {

// Orders header lines by name. Capitals and small letters are the same.
struct HeaderNameOrder {
    using is_transparent = void;
    bool operator()(std::string_view a, std::string_view b) const;
};
using HttpHeaders = std::map<std::string, std::string, HeaderNameOrder>;

enum class HttpMethod { Get, Post, Put };

struct HttpRequest {
    HttpMethod method = HttpMethod::Get;
    std::string url;
    HttpHeaders headers;
    std::string body;  // for Post and Put
    int timeout = 0;   // whole seconds until the last byte is there; 0 waits for ever
    // In bytes, once unpacked. A longer reply fails. So much JSON is read within a frame or two.
    size_t largestReply = 512 << 10;
};

// How a request ended.
enum class HttpResult {
    Success,
    ConnectionError,  // nobody answered: no network, no such server, none to be trusted, or too late
    ProtocolError,    // the server answered with an error, which is any status from 400 on
    DataError         // the answer broke off, made no sense or was too large
};

struct HttpReply {
    HttpResult result = HttpResult::Success;
    int status = 0;  // 0 when none came
    HttpHeaders headers;
    std::string body;   // as far as it came
    std::string error;  // in words; "Request timeout" when it was too late
};

// Asks servers, any number at a time, while frames go on. Each request is answered exactly once, on a later frame,
// whatever becomes of it.
class Http {
  public:
    using Callback = Engine::Callback<void(HttpReply)>;
    static void Send(HttpRequest request, Callback callback);
    // Whether any request is still without a reply.
    static bool IsBusy();

  private:
    friend class Loop;
    // Goes on with all requests, without waiting for the network.
    static void RunFrame();
    // Drops all requests; their callbacks are never called.
    static void Reset();
};

}  // namespace Engine
