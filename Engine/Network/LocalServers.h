#pragma once

#include <functional>
#include <string>

#include "Engine/Network/Http.h"

namespace Engine {

// Servers that are functions inside the program. A request to one of them never reaches the network, and its sender
// cannot tell: it is answered on a later frame, like any other.
class LocalServers {
  public:
    // Gives status and body; the rest of the reply is made to fit.
    using Handler = std::function<HttpReply(const HttpRequest& request)>;
    // Gets all requests to an origin, "https://backend.localhost".
    static void Add(const std::string& origin, Handler handler);
    // Whether one of them answers at that address, network or not.
    static bool Has(const std::string& url);

  private:
    friend class Http;
    // Whether the request is for one of them; then it is taken care of.
    static bool Take(const std::string& url, HttpRequest& request, Http::Callback& callback);
};

}  // namespace Engine
