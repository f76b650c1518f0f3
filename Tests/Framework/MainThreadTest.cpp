/*
 * Checks how work passes from worker threads to the thread that runs the frames. The fixture
 * resets the loop and initializes the broadcaster; workers then hand actions to the shared
 * dispatcher, and Engine::Loop::RunFrame runs what has been queued. What a worker queued must be
 * there before the frame starts, and plain values written by a worker are read after its join.
 */
#include <gtest/gtest.h>

#include "Engine/Loop/Loop.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Threading/EnginePlatformBroadcaster.h"
#include "Framework/Core/Threading/FrameControlledTaskManager.h"
#include "Framework/Core/Threading/ThreadDispatcher.h"
#include "Framework/Core/Threading/ThreadUtils.h"
#include "Tests/Support/LogWatch.h"

using namespace ZazaVediv::Framework;

namespace {

class MainThreadTest : public testing::Test {
  protected:
    MainThreadTest() {
        Engine::Loop::Reset();
        EnginePlatformBroadcaster::Initialize();
    }
    // Joins before it returns, so what the action queues is in the dispatcher, in a fixed order,
    // when the test goes on.
    static void OnWorker(std::function<void()> action) { ThreadUtils::RunOnThread(std::move(action), "worker").join(); }

    ThreadDispatcher& dispatcher = ThreadDispatcher::GlobalInstance();
    const LogWatch log;
};

}  // namespace

TEST_F(MainThreadTest, OneFrameRunsAllThatWasQueuedThenTheFrameTasks) {
    std::string ran, error;
    const auto say = [&](const char* what) { return [&ran, what] { ran += what; }; };
    const auto fail = [] { throw Engine::InvalidOperation("no"); };
    OnWorker([&] {
        // The queue holds A, the two failures and D when the frame starts. E is queued while A
        // runs, so it lands behind D but still belongs to this frame: ADE, then t from the frame
        // task.
        dispatcher.RunOnOwnerThreadAsync([&] {
            ran += "A";
            OnWorker([&] { dispatcher.RunOnOwnerThreadAsync(say("E")); });
        });
        dispatcher.RunOnOwnerThreadAsync(fail, [&](const std::exception& exception) { error = exception.what(); });
        // Without a handler the exception ends here: D still runs and the log stays empty.
        dispatcher.RunOnOwnerThreadAsync(fail);
        dispatcher.RunOnOwnerThreadAsync(say("D"));
    });
    FrameControlledTaskManager::GlobalInstance().Push(
        "task", [&] { return ran += "t", FrameControlledTaskExecutionState::Done; }, 0, "Test");
    EXPECT_EQ(ran, "");
    Engine::Loop::RunFrame();
    EXPECT_EQ(ran, "ADEt");
    EXPECT_EQ(error, "no");
    EXPECT_TRUE(log.lines.empty());
}

TEST_F(MainThreadTest, AWorkerWaitsForItsAnswer) {
    std::atomic<int> answer = 0;
    std::string error;
    std::thread worker = ThreadUtils::RunOnThread(
        [&] {
            try {
                dispatcher.RunOnOwnerThread([]() -> int { throw Engine::InvalidOperation("no"); });
            } catch (const Engine::InvalidOperation& exception) {
                error = exception.what();
            }
            // The answer must not be 0, since the loop below runs frames for as long as it reads
            // 0.
            answer = dispatcher.RunOnOwnerThread([&] { return dispatcher.IsOnOwnerThread() ? 5 : 6; });
        },
        "worker");
    while (answer == 0) Engine::Loop::RunFrame();
    worker.join();
    EXPECT_EQ(answer, 5);
    EXPECT_EQ(error, "no");

    bool ran = false;
    dispatcher.RunOnOwnerThreadAsync([&] { ran = true; });  // already here: at once
    EXPECT_TRUE(ran);
}

TEST_F(MainThreadTest, NobodyWaitsForAFrameThatNeverComes) {
    std::atomic<bool> waiting = false;
    std::thread worker = ThreadUtils::RunOnThread(
        [&] {
            // Raised just before the call, so Close may come before or after the action is queued.
            // The wait must end with the exception either way.
            waiting = true;
            EXPECT_THROW(dispatcher.RunOnOwnerThread([] { std::this_thread::sleep_for(std::chrono::seconds(0)); }),
                         std::future_error);
        },
        "worker");
    while (!waiting) std::this_thread::yield();
    dispatcher.Close();
    worker.join();
}

TEST_F(MainThreadTest, ATaskReportsItsEndOnTheMainThread) {
    std::string ends;
    const auto tell = [&](bool completed) {
        EXPECT_TRUE(dispatcher.IsOnOwnerThread());
        ends += completed ? "completed " : "failed ";
    };
    std::promise<void> completed, faulted;
    // Held by pointer so that it can be destroyed without a result. Its future then holds a broken
    // promise, which is logged as cancelled and told as not completed.
    auto cancelled = std::make_unique<std::promise<void>>();
    for (std::promise<void>* each : {&completed, &faulted, cancelled.get()}) {
        ThreadUtils::ContinueOnMainThread(each->get_future(), Logger::Global(), tell);
    }
    Engine::Loop::RunFrame();
    EXPECT_EQ(ends, "");
    completed.set_value();
    faulted.set_exception(std::make_exception_ptr(Engine::InvalidOperation("no")));
    cancelled.reset();
    Engine::Loop::RunFrame();
    EXPECT_EQ(ends, "completed failed failed ");
    EXPECT_TRUE(log.Contains("The Task has been faulted."));
    EXPECT_TRUE(log.Contains("The Task has been cancelled."));
}
