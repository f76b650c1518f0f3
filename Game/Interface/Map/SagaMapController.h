#pragma once

#include <vector>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Tween.h"

namespace Engine {
class ScrollView;
}

namespace ZazaVediv::Plonko {

class CloudsAnimator;
class SagaMapRegion;

// The map of all stages: regions stacked upwards, always a few more than the player has reached, and the commander.
// Whenever the map opens, he walks to the player's present stage.
class SagaMapController : public Engine::Component {
  public:
    // The map can be seen, though clouds may still lie over it; and they have gone.
    void OnMenuWillAppear();
    void OnMenuDidAppear() { menuDidLoad = true; }
    void OnMenuWillDisappear();
    void FocusMapToPlayer() { StartRoutine(Focus()); }

    FIELDS(SagaMapController, mapPartsScroll, player, magePlace, playerIndicatorOnStage, playerIndicatorTop,
           playerIndicatorBottom, blockSagaMapInteraction, topRegionClouds, regionHeight)

  protected:
    void OnCreate() override;
    void OnFrame() override;

  private:
    Engine::Routine MapSequence();
    Engine::Routine Focus();
    Engine::Routine MovePlayerToStage();

    // Makes the regions up to the end of the pair that the player is in, and one more. Tells whether there were any.
    bool CloneRegionsIfNeeded();
    void CoverTopRegion();
    Engine::SceneObject& PlayerPoint() const;
    void Arrive();
    void SetVisibleElements();

    float MapPartsHeight() const;
    float PlayerYPos() const;
    float ScrollPositionOfPlayer() const;

    Engine::Ref<Engine::ScrollView> mapPartsScroll;
    Engine::Ref<Engine::SceneObject> player, magePlace, playerIndicatorOnStage, playerIndicatorTop,
        playerIndicatorBottom, blockSagaMapInteraction;
    Engine::Ref<CloudsAnimator> topRegionClouds;
    float regionHeight = 0;

    std::vector<Engine::Ref<SagaMapRegion>> mapRegions;  // from the bottom up
    int playerSavedStage = 0;                            // counted from 0
    bool initializingMap = true;
    bool menuDidLoad = false;
    Engine::Tween PlayerMoveTween;
};

}  // namespace ZazaVediv::Plonko
