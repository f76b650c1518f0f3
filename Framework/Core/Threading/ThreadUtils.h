#pragma once

#include <functional>
#include <future>
#include <string>
#include <thread>

#include "Engine/Core/Callback.h"

namespace ZazaVediv::Framework {

class Logger;

class ThreadUtils {
  public:
    // Starts a thread, named for the debugger. Join it, or detach it and let it end with the program.
    static std::thread RunOnThread(std::function<void()> action, const std::string& name);

    // Calls the completer on the main thread once the task has ended: true when it ran to its end, false when it threw
    // or was given up. The reason goes to the log.
    static void ContinueOnMainThread(std::future<void> task, const Logger& logger,
                                     Engine::Callback<void(bool)> completer);
};

}  // namespace ZazaVediv::Framework
