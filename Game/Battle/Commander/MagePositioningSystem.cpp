/*
 * Turns each new value of the shared mage position into a jump or a smooth move of the commander's
 * container. The value set in Initialize causes the first move.
 */
#include "Game/Battle/Commander/MagePositioningSystem.h"

#include <cmath>

#include "Engine/Scene/Scene.h"
#include "Game/Battle/Constants.h"

namespace ZazaVediv::Plonko {

void MagePositioningSystem::Initialize() {
    _mageContainer = Engine::Scene::FindByTag("Commander");
    pools.common->CreateEntity().AddMagePosition(Constants::MAGE_DEFAULT_POSITION, 0.2f, true, nullptr);
}

void MagePositioningSystem::Execute(Engine::Entities) {
    const MagePositionComponent& target = pools.common->magePosition();
    // Without a duration a running move is cancelled first, or it would pull the figure away
    // again; onComplete is not called.
    if (target.duration == 0) {
        _tween.Cancel();
        _mageContainer->SetLocalPosition(target.position);
    } else {
        _tween = Engine::Tween::Move(*_mageContainer, target.position, target.duration).Ease(Engine::Ease::InOutQuad);
        if (target.onComplete) _tween.OnComplete(target.onComplete);
    }
    Engine::Vec3 scale = _mageContainer->LocalScale();
    // Taking the absolute value first makes repeats harmless: facing down twice gives -1 both
    // times, not -1 and then 1.
    scale.z = target.faceUp ? std::abs(scale.z) : -std::abs(scale.z);
    _mageContainer->SetLocalScale(scale);
}

}  // namespace ZazaVediv::Plonko
