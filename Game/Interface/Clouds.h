#pragma once

#include <vector>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace ZazaVediv::Plonko {

// Two banks of clouds with their shadows, which slide in from the sides until they cover what is behind them, and out
// again. In the scene they lie where they cover it. They also move while the game stands still.
class CloudsAnimator : public Engine::Component {
  public:
    // A request for where the clouds already are puts them at the other end first, so it always plays in full.
    void StartAnimateCloudIn(float animateTime, Engine::Callback<void()> completion);
    void StartAnimateCloudsOut(float animateTime, Engine::Callback<void()> completion);
    // Covering, or on the way there.
    bool IsCloudsIn() const { return _isCloudsIn; }

    FIELDS(CloudsAnimator, leftClouds, leftShadows, rightClouds, rightShadows)

  protected:
    void OnCreate() override;

  private:
    struct Cloud {
        Engine::Ref<Engine::SceneObject> object, shadow;
        float x, shadowX;  // where they cover
        float side;        // -1 left, 1 right
    };
    void CoverScreen();
    void Animate(bool in, float animateTime, Engine::Callback<void()> completion);

    std::vector<Engine::Ref<Engine::SceneObject>> leftClouds, leftShadows, rightClouds, rightShadows;
    std::vector<Cloud> _clouds;
    bool _isCloudsIn = true;
};

// The layer of clouds in front of everything, behind which menu and battle change. It takes all touches while it is on.
class CloudsController : public Engine::Component {
  public:
    static constexpr float CLOUDS_CLEAR_TIME = 0.5f;

    static CloudsController& Instance();

    // Takes touches before the first cloud is seen.
    void HoldTouches();
    void StartAnimateCloudsIn(float animateTime, Engine::Callback<void()> completion);
    // Afterwards the layer is switched off.
    void StartAnimateCloudsOut(float animateTime, Engine::Callback<void()> completion);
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
