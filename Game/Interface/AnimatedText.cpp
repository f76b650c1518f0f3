#include "Game/Interface/AnimatedText.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Scene/SceneObject.h"

namespace ZazaVediv::Plonko {

void AnimatedText::SetInt(int value) {
    if (IsFromZero || IsFromOne) Show(IsFromOne ? 1 : 0);
    _targetValue = value;
    const auto shown = static_cast<float>(Engine::Text::ToInteger(Text().text).value_or(0));
    _count.Cancel();
    _count = Engine::Tween::Value(this, shown, static_cast<float>(value), animDuration, [this](float number) {
                 Show(Engine::TruncateTo<int>(number));
             }).Ease(Engine::Ease::InOutQuad);
    // A float is not exact beyond 16 million, and players own more gold than that.
    _count.OnComplete([this] { Show(_targetValue); });
}

void AnimatedText::Cancel() {
    _count.Cancel();
    Show(_targetValue);
}

Engine::Label& AnimatedText::Text() const {
    return animatedText ? *animatedText : Engine::Need(Object().Get<Engine::Label>(), "the counter's label");
}

void AnimatedText::Show(int number) { Text().text = std::to_string(number); }

}  // namespace ZazaVediv::Plonko
