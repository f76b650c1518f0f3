/*
 * Runs coroutines on behalf of their owners, step by step, each step up to the next wait. Start
 * lists a routine and takes its first step at once; later RunFrame and RunEndOfFrame go through
 * the same list, step what is due and drop what has ended. The list keeps the routines, while a
 * handle refers to its own only weakly. A routine ends when it is stopped, when its last call
 * returns or when its owner is no longer alive.
 */
#include "Engine/Scene/Routine.h"

#include <vector>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Time.h"

namespace Engine {

using Coroutine = std::coroutine_handle<Routine::promise_type>;

struct RoutineHandle::Running {
    const Trackable* owner;
    Watch watch;
    std::vector<Coroutine> calls;  // the started routine, then the one it waits for, and so on
    Wait wait;
    double due = 0;
    int64_t waitsSince = 0;  // the frame in which the wait began
    bool stepping = false;
    bool stopped = false;

    bool HasEnded() const { return stopped || calls.empty() || !watch.IsAlive(); }

    void Clear() {
        while (!calls.empty()) {
            calls.back().destroy();
            calls.pop_back();
        }
    }
    ~Running() { Clear(); }

    void Begin(Wait what) {
        wait = std::move(what);
        waitsSince = Time::Frame();
        // A wait of 3 frames that begins in frame 10 is due in frame 13.
        if (wait.kind == Wait::Kind::Frames) due = static_cast<double>(Time::Frame()) + wait.amount;
        if (wait.kind == Wait::Kind::Seconds) due = Time::Now() + wait.amount;
        if (wait.kind == Wait::Kind::RealSeconds) due = Time::UnscaledNow() + wait.amount;
    }

    bool IsDue() const {
        // Sums of frame lengths are a hair off; a wait of 0.2 s is 12 frames, not 13.
        constexpr double kHair = 1e-4;
        if (wait.kind == Wait::Kind::EndOfFrame) return true;
        // Waits other than for the end of the frame last until the next frame at least, even one
        // of 0 seconds.
        if (Time::Frame() <= waitsSince) return false;
        switch (wait.kind) {
            case Wait::Kind::Frames: return static_cast<double>(Time::Frame()) >= due;
            case Wait::Kind::Seconds: return Time::Now() + kHair >= due;
            case Wait::Kind::RealSeconds: return Time::UnscaledNow() + kHair >= due;
            default: return wait.condition();
        }
    }
};

namespace {

std::vector<std::shared_ptr<RoutineHandle::Running>>& AllRoutines() {
    static Twofold<std::vector<std::shared_ptr<RoutineHandle::Running>>> all;
    return *all;
}

}  // namespace

bool RoutineHandle::IsRunning() const {
    const auto running = _running.lock();
    return running && !running->HasEnded();
}

void RoutineHandle::Stop() {
    const auto running = _running.lock();
    if (!running) return;
    running->stopped = true;
    // A routine that stops itself is still being resumed, and its coroutine must not be destroyed
    // meanwhile; Step clears it afterwards.
    if (!running->stepping) running->Clear();
}

RoutineHandle Routines::Start(const Trackable& owner, Routine routine) {
    auto running = std::make_shared<RoutineHandle::Running>();
    running->owner = &owner;
    running->watch = Watch(&owner);
    running->calls.push_back(std::exchange(routine._handle, nullptr));
    AllRoutines().push_back(running);
    Step(running);
    return RoutineHandle(running);
}

void Routines::StopAll(const Trackable& owner) {
    // A copy, as destroying a coroutine runs the destructors of its locals, which could change the
    // list under the loop.
    const auto all = AllRoutines();
    for (const auto& running : all) {
        if (running->owner == &owner) RoutineHandle(running).Stop();
    }
}

// Runs one routine up to its next wait.
void Routines::Step(const std::shared_ptr<RoutineHandle::Running>& running) {
    running->stepping = true;
    bool waited = true;  // whether the innermost routine has waited at all since it was called
    while (!running->HasEnded()) {
        const Coroutine current = running->calls.back();
        current.resume();
        auto& promise = current.promise();
        // When A waits for B, calls grows from [A] to [A, B], and B begins within this same step.
        if (const Coroutine child = std::exchange(promise.child, nullptr)) {
            running->calls.push_back(child);
            waited = false;
            continue;
        }
        if (!current.done()) {
            running->Begin(std::move(promise.wait));
            break;
        }
        // Taken out first, as the promise goes with the coroutine.
        const std::exception_ptr error = promise.error;
        current.destroy();
        running->calls.pop_back();
        if (error) {
            // An exception passes through the routines that wait for this one, and ends them all.
            running->stopped = true;
            Guarded("routine", [&] { std::rethrow_exception(error); });
        } else if (!waited && !running->calls.empty()) {
            // A called routine that ended without any wait costs its caller one frame, so a loop
            // of such calls cannot keep this step from ending. After one that did wait, the caller
            // goes on at once.
            running->Begin(Wait::NextFrame());
            break;
        }
    }
    running->stepping = false;
    if (running->HasEnded()) running->Clear();
}

void Routines::RunThose(bool atEndOfFrame) {
    // Steps start new routines, which have had their own first step already.
    const size_t count = AllRoutines().size();
    for (size_t i = 0; i < count; ++i) {
        // A copy of the pointer, since a step may add routines and so move the list's elements.
        const auto running = AllRoutines()[i];
        if (running->HasEnded() || running->stepping) continue;
        if ((running->wait.kind == Wait::Kind::EndOfFrame) != atEndOfFrame) continue;
        bool due = false;
        // A condition that throws ends its routine.
        if (!Guarded("routine", [&] { due = running->IsDue(); })) running->stopped = true;
        if (due) Step(running);
    }
    // Only after the loop, as removing earlier would shift the indexes.
    std::erase_if(AllRoutines(), [](const auto& running) { return running->HasEnded() && !running->stepping; });
}

void Routines::RunFrame() { RunThose(false); }
void Routines::RunEndOfFrame() { RunThose(true); }
void Routines::Reset() { AllRoutines().clear(); }

}  // namespace Engine
