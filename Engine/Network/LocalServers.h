#pragma once

#include <functional>
#include <string>

#include "Engine/Network/Http.h"

namespace Engine {

// Servers that are functions inside the program. A request to one of them never reaches the network, and its sender
// cannot tell: it is answered on a later frame, like any other.
class LocalServers {
  public:
    // Returns status and body; result and error are filled in to fit the status.
    using Handler = std::function<HttpReply(const HttpRequest& request)>;
    // The handler gets all requests to that origin, "https://backend.localhost".
    static void Add(const std::string& origin, Handler handler);
    // Whether the address belongs to one of them, and so answers without a network.
    static bool Has(const std::string& url);

  private:
    friend class Http;
    // If one of them has that address, hands the request over to it. False when none has.
    static bool Take(const std::string& url, HttpRequest& request, Http::Callback& callback);
};

}  // namespace Engine
