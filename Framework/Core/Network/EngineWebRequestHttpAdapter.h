#pragma once

#include "Framework/Core/Network/IHttpAdapter.h"

namespace ZazaVediv::Framework {

// The real way to the servers. Each client has its own, with the time that it grants them.
class EngineWebRequestHttpAdapter : public IHttpAdapter {
  public:
    explicit EngineWebRequestHttpAdapter(float timeoutSeconds) : _timeoutSeconds(timeoutSeconds) {}

    // Times are rounded up to whole seconds.
    void Send(RequestData request, HttpResponseHandler callback) override;

  private:
    float _timeoutSeconds;
};

}  // namespace ZazaVediv::Framework
