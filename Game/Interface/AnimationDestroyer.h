#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/Animator.h"

namespace ZazaVediv::Plonko {

// "exit=AnimationDestroyer": the object goes when that clip is over.
class AnimationDestroyer : public Engine::Component, public Engine::ClipExitHandler {
  public:
    void OnClipExit(Engine::Animator& animator) override { animator.Object().Destroy(); }
};

}  // namespace ZazaVediv::Plonko
