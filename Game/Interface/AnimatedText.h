#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Tween.h"

namespace Engine {
class Label;
}

namespace ZazaVediv::Plonko {

// A counter that does not jump to a new number but counts towards it.
class AnimatedText : public Engine::Component {
  public:
    Engine::Ref<Engine::Label> animatedText;  // the one on this object unless another is named
    float animDuration = 1;                   // seconds of one count
    bool IsFromZero = false;                  // every count starts from 0
    bool IsFromOne = false;                   // every count starts from 1

    // Counts from the number shown to this one.
    void SetInt(int value);
    // Shows the last number asked for at once.
    void Cancel();

  private:
    Engine::Label& Text() const;
    void Show(int number);

    int _shown = 0, _targetValue = 0;
    Engine::Tween _count;
};

}  // namespace ZazaVediv::Plonko
