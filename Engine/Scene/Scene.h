#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "Engine/Scene/SceneObject.h"

namespace Engine {

// All objects, and the calls that reach them together.
class Scene {
  public:
    // The object above all others.
    static SceneObject& Root();

    // Active objects only, in tree order; nullptr when there is none.
    static SceneObject* Find(std::string_view name);
    static SceneObject* FindByTag(std::string_view tag);
    template <class T>
    static T* FindComponent() {
        return Root().GetInChildren<T>();
    }
    template <class T>
    static std::vector<T*> FindComponents() {
        return Root().GetAllInChildren<T>();
    }

    // Destroys everything that does not survive, as before another scene is opened.
    static void Clear();
    // The object and all below it stay when the scene is cleared. It moves to the top of the scene.
    static void Survive(SceneObject& object);

    static void NotifyPause(bool paused);
    static void NotifyFocus(bool focused);
    static void NotifyQuit();

  private:
    friend class Component;
    friend class Loop;
    friend class SceneObject;

    // OnStart of what has not started yet, then OnFrame by rank.
    static void RunFrame();
    static void RemoveDestroyed();
    // Destroys everything, running no hooks: the program or a test ends.
    static void Reset();

    static void AddToFrames(Component& component);
    static void Bury(std::unique_ptr<SceneObject> object);
    static void Bury(std::unique_ptr<Component> component);
    static void DestroyLater(SceneObject& object, float scaledSeconds);
};

}  // namespace Engine
