#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "Engine/Core/Trackable.h"

namespace Engine {

class Routine;

// What a routine waits for: co_await Wait::Seconds(0.5f). Every wait lasts at least until the next frame, also one of 0
// seconds or for a condition that already holds; only Frames(0) is no wait at all.
struct Wait {
    enum class Kind { Frames, Seconds, RealSeconds, EndOfFrame, Until };

    static Wait NextFrame() { return Frames(1); }
    static Wait Frames(int count) { return {Kind::Frames, static_cast<double>(count), {}}; }
    static Wait Seconds(float scaled) { return {Kind::Seconds, scaled, {}}; }
    static Wait RealSeconds(float unscaled) { return {Kind::RealSeconds, unscaled, {}}; }
    // After everything was drawn.
    static Wait EndOfFrame() { return {Kind::EndOfFrame, 0, {}}; }
    template <class Condition>
    static Wait Until(Condition&& condition) {
        static_assert(std::is_reference_v<Condition> || std::is_trivially_destructible_v<Condition> ||
                          std::is_same_v<Condition, std::function<bool()>>,
                      "g++ 12 destroys the captures of this lambda twice; give it a name on a line of its own");
        return {Kind::Until, 0, std::forward<Condition>(condition)};
    }

    Kind kind = Kind::Frames;
    double amount = 0;
    std::function<bool()> condition;
};

// A function that runs over many frames: a coroutine with this as its result. Start it on a component, or wait for it
// inside another routine with co_await. Take parameters by value, and never write one as a lambda with captures: what
// it refers to has to live as long as it runs. Nor write a lambda that captures more than pointers and numbers within a
// co_await expression; name it on a line of its own before, as g++ 12 destroys its captures twice.
class [[nodiscard]] Routine {
  public:
    struct promise_type {
        Wait wait;
        std::coroutine_handle<promise_type> child;  // the routine that this one waits for
        std::exception_ptr error;

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }

        struct Pause {
            bool ready;
            bool await_ready() const noexcept { return ready; }
            void await_suspend(std::coroutine_handle<>) const noexcept {}
            void await_resume() const noexcept {}
        };
        Pause await_transform(Wait what) {
            const bool none = what.kind == Wait::Kind::Frames && what.amount <= 0;
            wait = std::move(what);
            return {none};
        }
        Pause await_transform(Routine routine) {
            child = std::exchange(routine._handle, nullptr);
            return {!child};
        }
    };

    Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine() {
        if (_handle) _handle.destroy();
    }

  private:
    friend class Routines;
    explicit Routine(std::coroutine_handle<promise_type> handle) : _handle(handle) {}

    std::coroutine_handle<promise_type> _handle;
};

// A started routine. A handle to a finished one is harmless.
class RoutineHandle {
  public:
    RoutineHandle() = default;
    bool IsRunning() const;
    // A routine may stop itself; it then still runs to its next wait.
    void Stop();

    struct Running;

  private:
    friend class Routines;
    explicit RoutineHandle(std::weak_ptr<Running> running) : _running(std::move(running)) {}

    std::weak_ptr<Running> _running;
};

// All routines that run.
class Routines {
  public:
    // Runs the first step inside the call. The routine ends with its owner.
    static RoutineHandle Start(const Trackable& owner, Routine routine);
    static void StopAll(const Trackable& owner);

  private:
    friend class Loop;
    friend class Scene;
    static void RunFrame();
    static void RunEndOfFrame();
    static void Reset();
    static void Step(const std::shared_ptr<RoutineHandle::Running>& running);
    static void RunThose(bool atEndOfFrame);
};

}  // namespace Engine
