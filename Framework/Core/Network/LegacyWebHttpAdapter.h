#pragma once

#include "Framework/Core/Network/IHttpAdapter.h"

namespace ZazaVediv::Framework {

// The older way to the servers. Its time is the game's: while the game stands still, no request is too late. Only Put
// goes by the clock. It tells no status, and every failure but a late answer is the client's.
class LegacyWebHttpAdapter : public IHttpAdapter {
  public:
    explicit LegacyWebHttpAdapter(float timeoutSeconds) : _timeoutSeconds(timeoutSeconds) {}
    void Send(RequestData request, HttpResponseHandler callback) override;

  private:
    float _timeoutSeconds;
};

}  // namespace ZazaVediv::Framework
