/*
 * Takes a component through its life: OnCreate at the first waking, then OnEnable and OnDisable by
 * turns as the component or its object is switched, and OnDestroy at the end. Wake and Sleep both
 * go by _running, which keeps those two hooks in pairs.
 */
#include "Engine/Scene/Component.h"

#include <typeinfo>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Scene/Scene.h"

namespace Engine {

SceneObject& Component::Object() const { return Need(_object, "the component's object"); }

void Component::SetEnabled(bool enabled) {
    _enabled = enabled;
    if (!_object) return;
    if (enabled && _object->IsActive()) Wake();
    if (!enabled) Sleep();
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (!Object().IsActive()) {
        Log::Error("No routine runs on \"{0}\" while it is switched off ({1}).", Object().name,
                   Text::TypeName(typeid(*this).name()));
        return {};
    }
    _hadRoutines = true;
    return Routines::Start(*this, std::move(routine));
}

void Component::StopAllRoutines() {
    if (std::exchange(_hadRoutines, false)) Routines::StopAll(*this);
}

// The object is, or has just become, active.
void Component::Wake() {
    if (!_created) {
        _created = true;
        Guarded("OnCreate", [&] { OnCreate(); });
    }
    // OnCreate may have disabled or ended the component or switched its object off, so all is
    // checked after it.
    if (_running || !_enabled || !IsAlive() || !_object->IsActive()) return;
    _running = true;
    Guarded("OnEnable", [&] { OnEnable(); });
    Scene::AddToFrames(*this);
}

void Component::Sleep() {
    // Disabling the component alone leaves its routines going; they stop here once the object is
    // inactive.
    if (!_object->IsActive()) StopAllRoutines();
    if (!_running) return;
    _running = false;
    Guarded("OnDisable", [&] { OnDisable(); });
}

void Component::End() {
    if (!IsAlive()) return;
    StopAllRoutines();
    Sleep();
    if (_created) Guarded("OnDestroy", [&] { OnDestroy(); });
    EndLife();
}

}  // namespace Engine
