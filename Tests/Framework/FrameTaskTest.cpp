#include <gtest/gtest.h>

#include "Framework/Core/Threading/FrameControlledTaskManager.h"
#include "Tests/Support/LogWatch.h"

using namespace ZazaVediv::Framework;
using State = FrameControlledTaskExecutionState;

TEST(FrameTasks, ComeBackLaterEachTime) {
    const struct {
        State answer;
        int options;
        std::vector<int64_t> waits;
        std::vector<int> passes;
    } cases[] = {
        {State::Retry, 0, {30, 45, 75, 150, 450, 900, 3600}, {1, 31, 76, 151, 301, 751, 1651, 5251, 8851}},
        {State::Retry,
         FrameControlledTaskOptions::DelayFirstExecution,
         {30, 45, 75, 150, 450, 900, 3600},
         {30, 75, 150, 300, 750, 1650, 5250, 8850}},
        {State::Retry, FrameControlledTaskOptions::DelayFirstExecution, {5, 60, 90, 150, 600}, {5, 65, 155, 305, 905}},
        {State::InProgress, 0, {30, 45}, {1, 31, 61, 91}},
        {State::Retry, 0, {0}, {1}},
        {State::InProgress, 0, {-1}, {1, 2, 3, 4}},
        {State::Done, 0, {30}, {1}},
    };
    for (const auto& each : cases) {
        FrameControlledTaskManager manager(each.waits);
        std::vector<int> ran;
        int pass = 0;
        const auto task = [&] {
            ran.push_back(pass);
            return each.answer;
        };
        manager.Push("task", task, each.options, "Test");
        while (pass < each.passes.back()) {
            ++pass;
            manager.Update();
        }
        EXPECT_EQ(ran, each.passes);
        EXPECT_EQ(manager.IsEmpty(), each.answer == State::Done);
    }
}

TEST(FrameTasks, AFailingTaskStaysUnlessToldOtherwise) {
    const LogWatch log;
    FrameControlledTaskManager manager({2});
    int runs = 0;
    const auto fail = [&] { return ++runs, State::Error; };
    manager.Push("", fail, FrameControlledTaskOptions::RemoveOnError, "Method");
    manager.Push("Stubborn", fail, 0, "Method");
    manager.Push(
        "Broken", [&]() -> State { throw Engine::InvalidOperation("no"); }, FrameControlledTaskOptions::RemoveOnError,
        "Method");
    manager.Update();
    EXPECT_EQ(runs, 2);
    EXPECT_EQ(manager.Count(), 1);
    EXPECT_TRUE(log.Contains("Task 'Undefined Subject [Method]' failure with an error during the execution. "));
    EXPECT_TRUE(
        log.Contains("Task 'Broken [Method]' failure with an exception. It will be removed from the task list."));
    manager.Update();
    EXPECT_EQ(runs, 3);
}

TEST(FrameTasks, AnObjectTellsWhenItIsDoneAndCanBeCancelled) {
    struct Countdown : FrameControlledTaskRunnableAbstract {
        std::string Subject() const override { return "Countdown"; }
        State Run() override { return ++runs == 2 ? State::Done : State::InProgress; }
        int runs = 0;
    };
    FrameControlledTaskManager manager({1});
    const auto done = std::make_shared<Countdown>(), cancelled = std::make_shared<Countdown>();
    std::vector<State> heard;
    done->OnComplete.Subscribe(nullptr, [&](State state) { heard.push_back(state); }).Keep();
    cancelled->OnComplete.Subscribe(nullptr, [&](State state) { heard.push_back(state); }).Keep();
    manager.Push(done, "Test");
    manager.Push(cancelled, "Test");
    manager.Update();
    cancelled->Cancel();
    manager.Update();
    EXPECT_EQ(heard, std::vector{State::Done});
    EXPECT_EQ(cancelled->runs, 1);
    EXPECT_TRUE(manager.IsEmpty());
}

TEST(FrameTasks, MayAddAndDropTasks) {
    FrameControlledTaskManager manager;
    std::string ran;
    const auto add = [&] {
        ran += "a";
        manager.Push(
            "b", [&] { return ran += "b", State::Done; }, 0, "Test");
        return State::Done;
    };
    manager.Push("a", add, 0, "Test");
    manager.Update();
    EXPECT_EQ(ran, "a");
    manager.Push(
        "clear", [&] { return manager.Clear(), State::Retry; }, 0, "Test");
    manager.Push(
        "c", [&] { return ran += "c", State::Done; }, 0, "Test");
    manager.Update();
    EXPECT_EQ(ran, "ab");
    EXPECT_TRUE(manager.IsEmpty());
}
