/*
 * Drives queued functions to their end by polling. Add wraps a function in an Execution, Update
 * counts a pass for it and asks IsDue, and RunOne turns the returned state into the next wait or
 * into removal. During a pass nothing is taken out of the list: entries are marked as removed and
 * erased at the end, so a task may call Push or Clear while it runs.
 */
#include "Framework/Core/Threading/FrameControlledTaskManager.h"

#include <algorithm>

#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

// One task on its way: a function, or an object with the function that runs it.
struct FrameControlledTaskManager::Execution {
    Task task;
    std::shared_ptr<FrameControlledTaskRunnableAbstract> runnable;
    int options = FrameControlledTaskOptions::None;
    std::string name = {};
    int64_t passes = 0;  // since the last run
    size_t waitIndex = 0;
    bool isNew = true;
    bool firstPassSpent = false;
    bool removed = false;

    bool Has(int option) const { return options & option; }

    // A wait of 0 is tested first because a remainder by 0 is undefined; by -1 it is 0 for any
    // count. The list of waits needs at least one entry, since waitIndex starts at 0.
    bool IsDue(const std::vector<int64_t>& waits) const {
        if (isNew) return !Has(FrameControlledTaskOptions::DelayFirstExecution);
        const int64_t wait = waits[waitIndex];
        return wait != 0 && passes % wait == 0;
    }
    // A delayed task is new for one pass longer, so that its first run falls on the first wait exactly.
    void EndPass() {
        if (Has(FrameControlledTaskOptions::DelayFirstExecution) && !firstPassSpent) firstPassSpent = true;
        else isNew = false;
    }
};

FrameControlledTaskManager::FrameControlledTaskManager(std::vector<int64_t> waits) : _waits(std::move(waits)) {}
// Defined here because deleting the entries of _pending needs the full Execution, which the header
// just declares.
FrameControlledTaskManager::~FrameControlledTaskManager() = default;

FrameControlledTaskManager& FrameControlledTaskManager::GlobalInstance() {
    static FrameControlledTaskManager instance;
    return instance;
}

void FrameControlledTaskManager::Push(std::string_view subject, Task task, int options, std::string_view methodName) {
    Add(subject, methodName, {std::move(task), nullptr, options});
}

void FrameControlledTaskManager::Push(std::shared_ptr<FrameControlledTaskRunnableAbstract> runnable,
                                      std::string_view methodName) {
    if (!runnable) return Add({}, methodName, {});
    // The function holds a plain reference. The Execution that carries it also holds the shared
    // pointer, so the object lives as long as its entry.
    auto& object = *runnable;
    Add(object.Subject(), methodName, {[&object] { return object.Run(); }, std::move(runnable), object.Options()});
}

void FrameControlledTaskManager::Add(std::string_view subject, std::string_view methodName, Execution execution) {
    if (!execution.task) return Log().Error("Task execution function cannot be null.");
    execution.name = Engine::Text::Format("{0} [{1}]", subject.empty() ? "Undefined Subject" : subject, methodName);
    Log().Debug("Task '{0}' pushed.", execution.name);
    _pending.push_back(std::make_unique<Execution>(std::move(execution)));
}

void FrameControlledTaskManager::Clear() {
    Log().Debug("Task list cleared.");
    for (const auto& execution : _pending) execution->removed = true;
    // Emptying the list during a pass would destroy the function that is running, so there the
    // marks must do until Update erases.
    if (!_updating) _pending.clear();
}

void FrameControlledTaskManager::Update() {
    _updating = true;
    // Fixed beforehand, so that tasks pushed during the pass are left for the next. The vector may
    // grow and move its pointers meanwhile, but the Execution objects stay where they are.
    const size_t count = _pending.size();
    for (size_t i = 0; i < count; ++i) {
        Execution& execution = *_pending[i];
        if (execution.runnable && execution.runnable->IsCancelled()) execution.removed = true;
        if (execution.removed) continue;
        ++execution.passes;
        if (execution.IsDue(_waits)) RunOne(execution);
        execution.EndPass();
    }
    _updating = false;
    std::erase_if(_pending, [](const auto& execution) { return execution->removed; });
}

void FrameControlledTaskManager::RunOne(Execution& execution) {
    using State = FrameControlledTaskExecutionState;
    const bool removeOnError = execution.Has(FrameControlledTaskOptions::RemoveOnError);
    try {
        const State state = execution.task();
        if (execution.runnable && (state == State::Done || state == State::Error)) {
            execution.runnable->OnComplete.Raise(state);
        }
        switch (state) {
            case State::Retry:
                execution.passes = 0;
                // The first run does not lengthen the wait: with the default waits, an undelayed
                // task that keeps returning Retry runs in pass 1, then 30 passes later, then 45,
                // then 75. The last wait repeats.
                if (!execution.isNew) execution.waitIndex = std::min(execution.waitIndex + 1, _waits.size() - 1);
                break;
            case State::InProgress: execution.passes = 0; break;
            case State::Done: execution.removed = true; break;
            // The count goes on and the wait stays: a first run that fails in pass 1 is repeated
            // in passes 30 and 60.
            case State::Error:
                Log().Error("Task '{0}' failure with an error during the execution. ", execution.name);
                execution.removed |= removeOnError;
                break;
        }
    } catch (const std::exception& exception) {
        Log().Error("Task '{0}' failure with an exception.{1}", execution.name,
                    removeOnError ? " It will be removed from the task list." : "", exception);
        execution.removed |= removeOnError;
    }
}

int FrameControlledTaskManager::Count() const {
    return static_cast<int>(std::ranges::count(_pending, false, [](const auto& each) { return each->removed; }));
}

}  // namespace ZazaVediv::Framework
