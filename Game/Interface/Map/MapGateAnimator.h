#pragma once

#include <vector>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Image;
class ParticleEffect;
}  // namespace Engine

namespace ZazaVediv::Plonko {

// A gate on the map of all stages, with sparks around it, that vanishes when its way is free.
class MapGateAnimator : public Engine::Component {
  public:
    void ResetGateState();
    // To the upper end of the map.
    void MoveGateTop();
    void AnimateHideGate();
    void ClearParticles();

    FIELDS(MapGateAnimator, wallParticles, gateParticle, itemsParent, gateImage)

  protected:
    void OnEnable() override { ResetGateState(); }

  private:
    std::vector<Engine::Ref<Engine::ParticleEffect>> wallParticles;
    Engine::Ref<Engine::ParticleEffect> gateParticle;
    Engine::Ref<Engine::SceneObject> itemsParent;
    Engine::Ref<Engine::Image> gateImage;
};

}  // namespace ZazaVediv::Plonko
