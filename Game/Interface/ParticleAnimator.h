#pragma once

#include "Engine/Core/Time.h"
#include "Engine/Graphics/ParticleEffect.h"
#include "Engine/Scene/SceneObject.h"

namespace ZazaVediv::Plonko {

// Keeps the particles of its object moving at their own pace while the game stands still.
class ParticleAnimator : public Engine::Component {
  protected:
    // The effect itself moves on with the game's time.
    void OnFrame() override {
        Object().Get<Engine::ParticleEffect>()->Advance(Engine::Time::UnscaledDelta() - Engine::Time::Delta());
    }
};

}  // namespace ZazaVediv::Plonko
