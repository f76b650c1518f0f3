/*
 * Keeps the cloud layer's object active from before the clouds come in until they have gone out
 * again. The object's active state is the whole state: HoldTouches sets it, DisableClouds clears
 * it and IsOn reads it. Instance needs a controller that has been created, while IsOn may be asked
 * earlier and then answers false.
 */
#include "Game/Interface/CloudsController.h"

#include "Engine/Scene/SceneObject.h"
#include "Game/Interface/CloudsAnimator.h"

namespace ZazaVediv::Plonko {

CloudsController& CloudsController::Instance() { return *_instance; }

void CloudsController::HoldTouches() { cloudsAnimator->Object().SetActive(true); }

void CloudsController::StartAnimateCloudsIn(float animateTime, std::function<void()> completion) {
    HoldTouches();
    cloudsAnimator->StartAnimateCloudIn(animateTime, std::move(completion));
}

void CloudsController::StartAnimateCloudsOut(float animateTime, std::function<void()> completion) {
    cloudsAnimator->StartAnimateCloudsOut(animateTime, [this, completion = std::move(completion)] {
        // The caller goes first: if it brings the clouds in again, the check below sees that and
        // leaves the layer on.
        if (completion) completion();
        if (!cloudsAnimator->IsCloudsIn()) DisableClouds();  // they may be closing again
    });
}

void CloudsController::DisableClouds() { cloudsAnimator->Object().SetActive(false); }
bool CloudsController::IsOn() { return _instance && _instance->cloudsAnimator->Object().IsActiveSelf(); }

}  // namespace ZazaVediv::Plonko
