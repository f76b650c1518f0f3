#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/Animator.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Core/ObjectPool.h"
#include "Game/Player/PlayerUtils.h"

namespace ZazaVediv::Plonko {

// The key that the player has earned has been shown: it goes, and the stage may end.
class KeyAnimationExit : public Engine::Component, public Engine::ClipExitHandler {
  public:
    void OnClipExit(Engine::Animator& animator) override {
        ObjectPool::GetInstance().ReturnObject(&animator.Object());
        const bool isStageThere = PlayerUtils::GetGame().world.has_value();
        if (isStageThere) StageUtils::KeyAnimationFinished();
    }
};

}  // namespace ZazaVediv::Plonko
