#include <gtest/gtest.h>

#include "Engine/Core/Time.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Core/LifeCycle/SceneAttachment.h"
#include "Framework/Core/LifeCycle/SortedEventSubscriber.h"
#include "Framework/Core/Threading/EnginePlatformBroadcaster.h"
#include "Framework/Services/TaskScheduler/TaskSchedulerService.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"

using namespace ZazaVediv::Framework;
using Engine::Loop;

namespace {

class LifeCycleTest : public testing::Test {
  protected:
    LifeCycleTest() {
        Loop::Reset();
        EnginePlatformBroadcaster::Initialize();
    }
    std::string Taken() { return std::exchange(calls, {}); }

    std::string calls;
    const LogWatch log;
};

}  // namespace

PROCESS_EACH(LifeCycleTest);

TEST_F(LifeCycleTest, NoticesComeInOrder) {
    SortedEventSubscriber a(0, "A"), b(5, "B"), c(0, "C");
    InternalEventSubscriber d(INT32_MIN, "D");
    for (SortedEventSubscriber* each : {&a, &b, &c, static_cast<SortedEventSubscriber*>(&d)}) {
        AppLifeCycleManager::RegisterSortedEventSubscriber(*each);
        AppLifeCycleManager::RegisterSortedEventSubscriber(*each);  // still told once
        each->OnPause.Subscribe(nullptr, [&, each] { calls += each->Name(); }).Keep();
        each->OnResume.Subscribe(nullptr, [&, each] { calls += each->Name(); }).Keep();
        each->OnQuit.Subscribe(nullptr, [&, each] { calls += each->Name(); }).Keep();
    }
    AppLifeCycleManager::OnPauseStateChanged.Subscribe(nullptr, [&](bool paused) { calls += paused ? "S" : "s"; })
        .Keep();
    AppLifeCycleManager::OnQuit.Subscribe(nullptr, [&] { calls += "S"; }).Keep();

    Loop::Pause(true);
    EXPECT_EQ(Taken(), "SDACB");
    Loop::Pause(false);
    EXPECT_EQ(Taken(), "DACBs");

    a.OnPause.Subscribe(nullptr, [] { throw Engine::InvalidOperation("no"); }).Keep();
    AppLifeCycleManager::UnregisterSortedEventSubscriber(d);
    Loop::Pause(true);
    EXPECT_EQ(Taken(), "SACB");
    EXPECT_TRUE(log.Contains("Callback throws an exception during the execution"));
    Loop::NotifyQuit();
    EXPECT_EQ(Taken(), "SACB");

    EXPECT_THROW(SortedEventSubscriber(-1, "E"), Engine::InvalidArgument);
}

TEST_F(LifeCycleTest, TheSceneAttachmentIsMadeAnew) {
    const auto listen = [&](const char* name) {
        return SceneAttachment::AddPauseListener(
            nullptr, [&, name](bool paused) { calls += name + std::string(paused ? "+" : "-"); });
    };
    const auto first = listen("a");
    Loop::Pause(true);
    Loop::Pause(false);
    EXPECT_EQ(Taken(), "a+a-");
    Engine::Scene::Clear();
    Loop::Pause(true);
    EXPECT_EQ(Taken(), "a+");  // it survives a change of scenes

    Engine::Scene::Find("_SceneAttachment")->DestroyNow();
    const auto second = listen("b");
    Loop::Pause(false);
    EXPECT_EQ(Taken(), "b-");
}

TEST_F(LifeCycleTest, ScheduledTasksRunOnceAfterTheirDelay) {
    TaskSchedulerService scheduler;
    const auto say = [&](const char* what) { return [this, what] { calls += what; }; };
    scheduler.ScheduleTask(0, say("now "));
    scheduler.ScheduleTask(100, say("game "));
    scheduler.ScheduleTaskRealtime(100, say("real "));
    scheduler.ScheduleTask(50, say("never "))();
    EXPECT_EQ(Taken(), "");
    Loop::RunFrame();
    EXPECT_EQ(Taken(), "now ");
    Engine::Time::SetScale(0);
    for (int i = 0; i < 60; ++i) Loop::RunFrame();
    EXPECT_EQ(Taken(), "real ");
    Engine::Time::SetScale(1);
    for (int i = 0; i < 6; ++i) Loop::RunFrame();
    EXPECT_EQ(Taken(), "game ");
}
