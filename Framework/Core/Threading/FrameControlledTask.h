#pragma once

#include <string>

#include "Engine/Core/Event.h"
#include "Engine/Core/Trackable.h"

namespace ZazaVediv::Framework {

// What a frame task returns. Retry: run it again, after a longer wait each time. InProgress: run it again after the
// same wait. Done: it has ended. Error: it has failed, and runs again unless RemoveOnError is set.
enum class FrameControlledTaskExecutionState { Retry, InProgress, Done, Error };

// The values combine.
namespace FrameControlledTaskOptions {
enum : int {
    None = 0,
    RemoveOnError = 1,  // otherwise a task that fails is run again and again
    DelayFirstExecution = 2
};
}

// A frame task as an object, which can be cancelled and tells when it has ended.
class FrameControlledTaskRunnableAbstract : public Engine::Trackable {
  public:
    // For log lines.
    virtual std::string Subject() const = 0;
    virtual int Options() const { return FrameControlledTaskOptions::None; }
    virtual FrameControlledTaskExecutionState Run() = 0;

    bool IsCancelled() const { return _isCancelled; }
    // The task is dropped in the next pass, without a further run or word.
    virtual void Cancel() { _isCancelled = true; }
    virtual void Reset() { _isCancelled = false; }

    // Done or Error.
    Engine::Event<FrameControlledTaskExecutionState> OnComplete;

  private:
    bool _isCancelled = false;
};

}  // namespace ZazaVediv::Framework
