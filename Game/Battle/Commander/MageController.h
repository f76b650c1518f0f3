#pragma once

#include "Engine/Core/Ref.h"

namespace Engine {
class Animator;
class SceneObject;
}  // namespace Engine

namespace ZazaVediv::Plonko {

// The commander's figure. There is only one, which stands wherever battle or screen wanted it last.
class MageController {
  public:
    static void MoveMageTo(Engine::SceneObject& parent);
    // Where it stands when no screen has borrowed it.
    static void LetMageLiveAt(Engine::SceneObject& place);
    static void MoveMageHome() { MoveMageTo(*home); }

    // Both are made when they are first asked for.
    static Engine::SceneObject& GetMageInstance();
    static Engine::Animator& GetMageAnimator();

  private:
    static inline Engine::Ref<Engine::SceneObject> mageInstance, home;
};

}  // namespace ZazaVediv::Plonko
