#pragma once

#include <functional>
#include <string>

namespace Engine {

// Stands in for a service that a phone has to start before its shop opens. The desktop's shop needs none, so starting
// it only reports success.
class CloudRuntime {
  public:
    enum class State { Uninitialized, Initializing, Initialized };

    static State Current();
    // The result comes in the next frame.
    static void Initialize(const std::string& environment, std::function<void(bool success)> onEnd);

    // Tests set it to false to let the start fail.
    static inline bool works = true;
};

}  // namespace Engine
