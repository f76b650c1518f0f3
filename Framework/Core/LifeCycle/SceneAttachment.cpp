/*
 * Lends one surviving scene object to code that needs routines, frame updates or pause notices.
 * The static methods all go through Instance(), which makes the object when there is none. Pause
 * notices take a detour: the component subscribes to AppLifeCycleManager while it is enabled and
 * raises its own event for the listeners.
 */
#include "Framework/Core/LifeCycle/SceneAttachment.h"

#include "Engine/Core/Ref.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

SceneAttachment& SceneAttachment::Instance() {
    // Turns null when the component is destroyed, so the next call builds a new one.
    static Engine::Ref<SceneAttachment> instance;
    if (!instance) {
        Engine::SceneObject& object = Engine::SceneObject::Create("_SceneAttachment");
        Engine::Scene::Survive(object);
        instance = object.AddComponent<SceneAttachment>();
    }
    return *instance;
}

Engine::RoutineHandle SceneAttachment::AttachCoroutine(Engine::Routine routine) {
    return Instance().StartRoutine(std::move(routine));
}

// Stops the routines of all callers, since they share the one component.
void SceneAttachment::KillAllCoroutines() { Instance().StopAllRoutines(); }

Engine::Connection SceneAttachment::AddPauseListener(Engine::Owner owner, std::function<void(bool)> listener) {
    return Instance()._pauseListeners.Subscribe(std::move(owner), std::move(listener));
}

Engine::Connection SceneAttachment::AddUpdateListener(Engine::Owner owner, std::function<void()> listener) {
    return Instance()._updateListeners.Subscribe(std::move(owner), std::move(listener));
}

void SceneAttachment::OnEnable() {
    Log().Debug("Registering new AppLifeCycleManager events.");
    _pauseRelay = AppLifeCycleManager::OnPauseStateChanged.Subscribe(this, [this](bool paused) {
        Log().Debug("AppLifeCycleManager OnPauseStateChanged invoked: {0}.", paused);
        _pauseListeners.Raise(paused);
    });
}

void SceneAttachment::OnDisable() {
    Log().Debug("Unregistering new AppLifeCycleManager events.");
    // Listeners stay subscribed to _pauseListeners but hear nothing until OnEnable connects the
    // relay again.
    _pauseRelay.Leave();
}

}  // namespace ZazaVediv::Framework
