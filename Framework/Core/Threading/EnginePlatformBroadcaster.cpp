/*
 * Passes the engine's frames and its pause, focus and quit notices on to the framework, through
 * one scene object that Initialize creates. Each frame drives the thread dispatcher and the
 * frame-controlled tasks, while the notices go out through AppLifeCycleManager.
 */
#include "Framework/Core/Threading/EnginePlatformBroadcaster.h"

#include "Engine/Scene/Scene.h"
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Threading/FrameControlledTaskManager.h"
#include "Framework/Core/Threading/ThreadDispatcher.h"

namespace ZazaVediv::Framework {
namespace {

constexpr const char* kObjectName = "_EnginePlatformBroadcaster";

}  // namespace

void EnginePlatformBroadcaster::Initialize() {
    // The name is the guard: a second object would run the tasks twice in every frame.
    if (Engine::Scene::Find(kObjectName)) return;
    Engine::SceneObject& object = Engine::SceneObject::Create(kObjectName);
    Engine::Scene::Survive(object);
    object.AddComponent<EnginePlatformBroadcaster>();
}

void EnginePlatformBroadcaster::OnCreate() {
    ThreadDispatcher::GlobalInstance();
    FrameControlledTaskManager::GlobalInstance();
}

void EnginePlatformBroadcaster::OnFrame() {
    // Dispatched tasks run first, so what they change is in place for this frame's Update.
    ThreadDispatcher::GlobalInstance().ExecuteTasks();
    FrameControlledTaskManager::GlobalInstance().Update();
}

void EnginePlatformBroadcaster::OnPause(bool paused) {
    Log().Debug("ApplicationPause received: {0}", paused);
    AppLifeCycleManager::Broadcast(paused ? LifeCycleNotice::Pause : LifeCycleNotice::Resume);
}

void EnginePlatformBroadcaster::OnFocus(bool focused) {
    Log().Debug("ApplicationFocus received: {0}", focused);
    AppLifeCycleManager::Broadcast(focused ? LifeCycleNotice::GainFocus : LifeCycleNotice::LooseFocus);
}

void EnginePlatformBroadcaster::OnQuit() {
    Log().Debug("Quit Received.");
    // The last frame is over. What others still bring is done now, and none of them may wait for another frame.
    ThreadDispatcher::GlobalInstance().ExecuteTasks();
    // Closed only after the last tasks have run, and before the broadcast, so whoever hears Quit
    // finds the dispatcher already closed.
    ThreadDispatcher::GlobalInstance().Close();
    AppLifeCycleManager::Broadcast(LifeCycleNotice::Quit);
}

}  // namespace ZazaVediv::Framework
