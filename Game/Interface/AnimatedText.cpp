/*
 * Counts a label from the number it shows to a new one, by a tween that goes through Show at each
 * step.
 */
#include "Game/Interface/AnimatedText.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Scene/SceneObject.h"

namespace ZazaVediv::Plonko {

void AnimatedText::SetInt(int value) {
    // Has to come before the tween, which starts at _shown; with both flags set, 1 wins. Without
    // them a count broken off at 40 goes on from 40.
    if (IsFromZero || IsFromOne) Show(IsFromOne ? 1 : 0);
    _targetValue = value;
    _count.Cancel();
    _count = Engine::Tween::Value(this, static_cast<float>(_shown), static_cast<float>(value), animDuration,
                                  [this](float number) { Show(Engine::TruncateTo<int>(number)); })
                 .Ease(Engine::Ease::InOutQuad);
    // A float is not exact beyond 16 million, and players own more gold than that.
    _count.OnComplete([this] { Show(_targetValue); });
}

void AnimatedText::Cancel() {
    // Stopped first, so that no later step of the count overwrites the final number.
    _count.Cancel();
    Show(_targetValue);
}

Engine::Label& AnimatedText::Text() const {
    return animatedText ? *animatedText : Engine::Need(Object().Get<Engine::Label>(), "the counter's label");
}

void AnimatedText::Show(int number) {
    _shown = number;
    Text().text = Engine::Localisation::Number(number);
}

}  // namespace ZazaVediv::Plonko
