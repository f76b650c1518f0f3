#pragma once

#include <future>
#include <string>

#include "Engine/Network/Http.h"

namespace ZazaVediv::Framework {

// Sends requests and returns futures of their replies. Await them in a routine, never block on them: replies arrive on
// the main thread. An error status is a reply like any other; without a reply the future throws a KGException.
class AsyncHttpAdapter {
  public:
    explicit AsyncHttpAdapter(float timeoutSeconds) : _timeoutSeconds(timeoutSeconds) {}

    // These go with every request, in the place of those that went before.
    void SetDefaultRequestHeaders(Engine::HttpHeaders headers) { _defaultHeaders = std::move(headers); }
    std::future<Engine::HttpReply> Send(Engine::HttpMethod method, std::string url, std::string payload = {},
                                        Engine::HttpHeaders headers = {}) const;

  private:
    float _timeoutSeconds;
    Engine::HttpHeaders _defaultHeaders;
};

}  // namespace ZazaVediv::Framework
