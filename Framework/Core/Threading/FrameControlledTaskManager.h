#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Threading/FrameControlledTask.h"

namespace ZazaVediv::Framework {

// Runs small tasks that may need many attempts, further and further apart: by default 30, 45, 75, 150, 450, 900 and
// then every 3600 passes. A new task runs in the next pass. The global manager makes a pass each frame; others are made
// and driven by whoever needs their own waits. Not thread-safe.
class FrameControlledTaskManager : Logs<FrameControlledTaskManager> {
  public:
    using Task = std::function<FrameControlledTaskExecutionState()>;

    // A wait of 0 passes is never over, one of -1 always.
    explicit FrameControlledTaskManager(std::vector<int64_t> waits = {30, 45, 75, 150, 450, 900, 3600});
    ~FrameControlledTaskManager();
    static FrameControlledTaskManager& GlobalInstance();

    // Subject and method are for log lines.
    void Push(std::string_view subject, Task task, int options, std::string_view methodName);
    void Push(std::shared_ptr<FrameControlledTaskRunnableAbstract> runnable, std::string_view methodName);
    // Drops all tasks without telling them.
    void Clear();

    // One pass, oldest task first. Tasks that are added meanwhile wait for the next one.
    void Update();

    int Count() const;
    bool IsEmpty() const { return Count() == 0; }

  private:
    struct Execution;

    void Add(std::string_view subject, std::string_view methodName, Execution execution);
    void RunOne(Execution& execution);

    std::vector<int64_t> _waits;
    std::vector<std::unique_ptr<Execution>> _pending;
    bool _updating = false;
};

}  // namespace ZazaVediv::Framework
