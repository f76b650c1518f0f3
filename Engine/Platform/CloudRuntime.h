#pragma once

#include <functional>
#include <string>

namespace Engine {

// On a phone, something that has to run before its shop opens. The desktop's shop needs nothing of the kind, so here it
// only says that it runs.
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
