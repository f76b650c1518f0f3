/*
 * Shows and hides a gate picture with its sparks. A reset, which also runs each time the object is
 * enabled, undoes what hiding did.
 */
#include "Game/Interface/Map/MapGateAnimator.h"

#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/ParticleEffect.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"

namespace ZazaVediv::Plonko {

void MapGateAnimator::ResetGateState() {
    for (const auto& particles : wallParticles) particles->Play();
    gateParticle->Play();
    // A hide fade may still be running; left alone it would overwrite the alpha set below.
    Engine::Tween::CancelAll(gateImage->Object());
    gateImage->Object().alpha = 1;
}

void MapGateAnimator::MoveGateTop() {
    Object().SetAnchoredPosition({Object().AnchoredPosition().x, itemsParent->Size().y});
    Object().SetSiblingIndex(1);
    ResetGateState();
}

void MapGateAnimator::AnimateHideGate() {
    constexpr float ANIMATE_TIME = 0.5f;
    ClearParticles();
    // Fades even while the game's time stands still.
    Engine::Tween::Alpha(gateImage->Object(), 0, ANIMATE_TIME).IgnoreTimeScale();
}

void MapGateAnimator::ClearParticles() {
    for (const auto& particles : wallParticles) {
        particles->Stop();
        particles->Clear();
    }
    gateParticle->Stop();
}

}  // namespace ZazaVediv::Plonko
