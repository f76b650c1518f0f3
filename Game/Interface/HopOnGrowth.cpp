/*
 * Remembers the last number and plays a short swell when a higher one comes; the first number
 * causes no hop, as there is nothing to compare it with.
 */
#include "Game/Interface/HopOnGrowth.h"

#include <cmath>

#include "Engine/Scene/SceneObject.h"

namespace ZazaVediv::Plonko {

Engine::Tween Hop(Engine::SceneObject& object, float by, float seconds) {
    return Engine::Tween::Value(object, 0, 1, seconds, [&object, by](float way) {
        // With by = 0.3 the scale goes from 1 to 1.3 halfway and back to 1, replacing any other
        // scale the object had.
        object.SetLocalScale(1 + by * std::sin(Engine::kPi * way));
    });
}

void HopOnGrowth::Show(int number) {
    const bool grew = _shown && number > *_shown;
    _shown = number;
    if (!grew) return;
    _hop.Cancel();
    _hop = Hop(Object(), 0.3f, 0.45f);
}

}  // namespace ZazaVediv::Plonko
