#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <type_traits>
#include <utility>

#include "Engine/Core/Trackable.h"
#include "Engine/Scene/Routine.h"

namespace Engine {

class Collider;
class SceneObject;
struct Contact;

// A script or a part of a scene object. The engine calls its hooks; each call is guarded, so an exception ends that
// call only.
//
// On an active object OnCreate and OnEnable run inside the call that adds the component; on an inactive one both wait
// until the object is first switched on. OnStart comes before the first OnFrame.
class Component : public Trackable {
  public:
    // The order of OnFrame among all components.
    enum class Rank { Framework, Main, Battle, Others };

    // Makes a component for SceneObject::AddComponent. A class without an OnFrame of its own is spared that call.
    template <std::derived_from<Component> T, class... Args>
    static std::unique_ptr<T> Make(Args&&... args) {
        auto made = std::make_unique<T>(std::forward<Args>(args)...);
        static_cast<Component&>(*made)._wantsFrames = HasOwnOnFrame<T>();
        return made;
    }
    Component() = default;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    // The object that this component belongs to.
    SceneObject& Object() const;

    bool IsEnabled() const { return _enabled; }
    // Switches this component alone; OnEnable or OnDisable runs inside the call.
    void SetEnabled(bool enabled);
    // Enabled, on an active object, and created.
    bool IsRunning() const { return _running; }

    // Runs a routine on this component: its first step now, later ones once a frame. It ends when the object is
    // switched off or destroyed. On an inactive object nothing is started, which the log tells.
    RoutineHandle StartRoutine(Routine routine);
    void StopAllRoutines();

    // Scripts list here, with FIELDS, what their scene file gives them.
    template <class Visitor>
    static void VisitFields(Visitor&) {}

  protected:
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}
    virtual void OnFrame() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

    virtual void OnPause(bool /*paused*/) {}
    virtual void OnFocus(bool /*focused*/) {}
    virtual void OnQuit() {}

    // A contact began: with a solid collider, or with one where either of both is only a trigger.
    virtual void OnContact(const Contact&) {}
    virtual void OnTrigger(Collider& /*other*/) {}

    virtual Rank FrameRank() const { return Rank::Others; }

  private:
    // One that is protected or private in its class cannot be named here, which tells as much.
    template <class T>
    static constexpr bool HasOwnOnFrame() {
        if constexpr (requires { &T::OnFrame; }) return !std::is_same_v<decltype(&T::OnFrame), void (Component::*)()>;
        else return true;
    }

    friend class SceneObject;
    friend class Scene;
    friend class Physics;

    void Wake();
    void Sleep();
    void End();

    SceneObject* _object = nullptr;
    uint64_t _serial = 0;  // the order made
    bool _enabled = true;
    bool _created = false;
    bool _running = false;
    bool _waitsForStart = false;
    bool _started = false;
    bool _wantsFrames = true;
    bool _hadRoutines = false;
};

}  // namespace Engine
