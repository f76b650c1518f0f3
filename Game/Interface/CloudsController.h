#pragma once

#include <functional>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace ZazaVediv::Plonko {

class CloudsAnimator;

// The layer of clouds in front of everything, behind which menu and battle change. It takes all touches while it is on.
class CloudsController : public Engine::Component {
  public:
    static constexpr float CLOUDS_CLEAR_TIME = 0.5f;

    static CloudsController& Instance();

    // Takes touches before the first cloud is seen.
    void HoldTouches();
    void StartAnimateCloudsIn(float animateTime, std::function<void()> completion);
    // Afterwards the layer is switched off.
    void StartAnimateCloudsOut(float animateTime, std::function<void()> completion);
    void DisableClouds();
    static bool IsOn();

    FIELDS(CloudsController, cloudsAnimator)

  protected:
    void OnCreate() override { _instance = *this; }

  private:
    static inline Engine::Ref<CloudsController> _instance;

    Engine::Ref<CloudsAnimator> cloudsAnimator;
};

}  // namespace ZazaVediv::Plonko
