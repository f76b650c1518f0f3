#pragma once

#include "Framework/Core/Network/IHttpAdapter.h"

namespace ZazaVediv::Framework {

// The older HTTP adapter. Timeouts count game time, so none ends a request while the game stands still; only those of
// PUT count real time. Status codes are not reported, and every failure but a timeout in game time is a Client error.
class LegacyWebHttpAdapter : public IHttpAdapter {
  public:
    explicit LegacyWebHttpAdapter(float timeoutSeconds) : _timeoutSeconds(timeoutSeconds) {}
    void Send(RequestData request, HttpResponseHandler callback) override;

  private:
    float _timeoutSeconds;
};

}  // namespace ZazaVediv::Framework
