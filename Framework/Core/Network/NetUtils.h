#pragma once

#include <cstdint>

#include "Engine/Core/Callback.h"

namespace ZazaVediv::Framework {

// Whether the internet can be reached: whether the address "reachability" in the settings answers within ten seconds,
// with any status. Without an address no request is sent, and the answer is no.
class NetUtils {
  public:
    static void CheckConnection(Engine::Callback<void(bool connected)> statusCallback = nullptr);

    // What the last check found, and when it ended, in seconds since 1970.
    static bool Initialized() { return _lastCheckTimestamp > 0; }
    static bool Connected() { return _connected; }
    static int64_t LastCheckTimestamp() { return _lastCheckTimestamp; }

  private:
    static inline bool _connected = false;
    static inline int64_t _lastCheckTimestamp = 0;
};

}  // namespace ZazaVediv::Framework
