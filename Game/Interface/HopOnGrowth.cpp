#include "Game/Interface/HopOnGrowth.h"

#include <cmath>

#include "Engine/Scene/SceneObject.h"

namespace ZazaVediv::Plonko {

void HopOnGrowth::Show(int number) {
    const bool grew = _shown && number > *_shown;
    _shown = number;
    if (!grew) return;
    _hop.Cancel();
    _hop = Engine::Tween::Value(this, 0, 1, 0.45f,
                                [this](float way) { Object().SetLocalScale(1 + 0.3f * std::sin(Engine::kPi * way)); });
}

}  // namespace ZazaVediv::Plonko
